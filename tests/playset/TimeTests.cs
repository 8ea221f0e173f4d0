/*
 * Checks that everything bound to the time of day follows TimeStateManager, and that a tap, not a
 * drag, changes it. AddFollowers builds one of each kind of follower and notes in m_Followers how
 * to read it and what it should show by day and by night. The tests then set the time, let some
 * steps pass, and compare all followers at once through AssertIs and AssertIsBetween. Sleeper
 * stands at the receiving end of the sleep messages and records them.
 */
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Color;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Time;
using DezoTouch;

namespace Tests.Playset;

public sealed partial class TimeTests : Playground
{
    /// <summary>
    /// Has to be filled by AddFollowers before either check is called: over an empty dictionary
    /// both would pass without testing anything.
    /// </summary>
    readonly Dictionary<string, (Func<float> Value, float Day, float Night)> m_Followers = [];

    TimeStateManager Manager => Root.FindBelow<TimeStateManager>()!;

    [Fact]
    public void All_goes_over_to_the_night_turns_round_on_the_way_and_arrives()
    {
        Material paper = new(Shaders.VertexColor);
        SceneObject follower = AddFollowers(paper);
        AssertIs(TimeState.Day, "the beginning");
        // By day the group is not merely transparent but switched off.
        Assert.False(follower.FindChild("stars")!.IsActive);

        Manager.SetTime(TimeState.Night);
        // Long enough for every follower to have left the day, and short enough that none has
        // reached the night. The flip book, for one, needs about 1.5 s for its 30 frames, and 30
        // steps are 0.6 s.
        Tick(30);
        AssertIsBetween("dusk");
        // There and back, before it has arrived anywhere.
        Manager.SetTime(TimeState.Day);
        Tick(8);
        AssertIsBetween("a dusk that ends");
        Manager.SetTime(TimeState.Night);
        Tick(150);
        AssertIs(TimeState.Night, "the night");
        // Read from the material itself, so a fader that coloured a copy for its own renderer
        // would be caught.
        Assert.Equal(1, paper.Color.A);

        // Who is away on the way knows the time when it comes back, and hears of the next one.
        Manager.SetTime(TimeState.Day);
        Tick(10);
        // Switched off in the middle of the change. On its return it must show the day at once,
        // with no step in between, instead of going on from where it stopped.
        follower.IsActive = false;
        Tick(3);
        follower.IsActive = true;
        AssertIs(TimeState.Day, "who comes back by day");
        Manager.SetTime(TimeState.Night);
        Tick(150);
        AssertIs(TimeState.Night, "the second night");
        follower.IsActive = false;
        // This time the change happens entirely while the followers are away, so they have to ask
        // for the time when they are switched on.
        Manager.SetTime(TimeState.Day);
        follower.IsActive = true;
        AssertIs(TimeState.Day, "the second morning");
        // Lets the change finish first, so that the ten measured steps show what followers at rest
        // allocate.
        Tick(60);
        AssertCostsNoMemory(() => Tick(10));
    }

    [Fact]
    public void A_tap_brings_the_time_and_a_drag_doesnt()
    {
        SceneObject sun = Add(Root, "sun", new(0, 2, 0));
        // Inactive until all its components are added and set up, so that they start together and
        // complete.
        sun.IsActive = false;
        sun.Add<Grabbable>();
        sun.Add<TouchAreaGrabber>();
        TouchArea area = sun.Add<TouchArea>();
        area.Camera = Camera;
        area.Extents = new(1);
        area.Priority = 5;
        sun.Add<TimeStateSwitcher>();
        sun.Add<TimeStateAlternator>();
        Sleeper sleeper = Root.Add<Sleeper>();
        Root.Add<TimeStateSleeper>().MessageDispatcher = sleeper;
        sun.IsActive = true;

        Draw(1, new(0, 2), new(3, 2), 10);
        Lift(1, new(3, 2));
        Assert.Equal(TimeState.Day, Manager.TimeState);
        foreach (TimeState next in (TimeState[])[TimeState.Night, TimeState.Day, TimeState.Night])
        {
            // Held for three steps without moving, which still counts as a tap. Each tap goes to
            // the other time, beginning from the day that the drag left unchanged.
            Finger(1, FingerPhase.Began, new(0, 2));
            Tick(3);
            Lift(1, new(0, 2));
            Assert.Equal(next, Manager.TimeState);
        }
        // One entry for each tap, true for night. Neither the start by day nor the drag has sent
        // anything.
        Assert.Equal([true, false, true], sleeper.Heard);
        // Who was woken at night sleeps again; who arrives at night soon does.
        Manager.SetTime(TimeState.Night);
        Root.Find<TimeStateSleeper>()!.IsEnabled = false;
        Root.Find<TimeStateSleeper>()!.IsEnabled = true;
        Tick(2);
        // Setting the night once more, although it is night already, gives the fourth entry, and
        // enabling the sleeper again gives the fifth.
        Assert.Equal([true, false, true, true, true], sleeper.Heard);
    }

    void AssertIs(TimeState time, string what) =>
        Assert.All(m_Followers, follower =>
            Assert.True(Math.Abs(follower.Value.Value() - (time == TimeState.Day ? follower.Value.Day : follower.Value.Night)) < 1e-5f, $"{what}: the {follower.Key} is at {follower.Value.Value()}."));

    /// <summary>
    /// Lower and upper ends are sorted first, because the colour falls from 1 to 0.5 while the
    /// others rise. For the picture, an index, this accepts frames 1 to 28; a mesh that is none of
    /// the frames gives -1 and fails.
    /// </summary>
    void AssertIsBetween(string what) => Assert.All(m_Followers, follower =>
    {
        (float from, float to) = (Math.Min(follower.Value.Day, follower.Value.Night), Math.Max(follower.Value.Day, follower.Value.Night));
        Assert.True(follower.Value.Value() > from + 0.01f && follower.Value.Value() < to - 0.01f, $"{what}: the {follower.Key} is at {follower.Value.Value()}.");
    });

    SceneObject AddFollowers(Material paper)
    {
        SceneObject all = Add(Root, "followers");
        // Kept inactive while fields and targets are assigned, so that no follower starts half set
        // up.
        all.IsActive = false;

        SceneObject hills = Add(all, "hills");
        Tint tint = hills.Add<Tint>();
        hills.Add<MaterialColorer>();
        TimeStateColorer colorer = Ease(hills.Add<TimeStateColorer>());
        (colorer.TintTime, colorer.TintColor) = (TimeState.Night, new(0.5f, 0.5f, 1));
        m_Followers["colour"] = (() => tint.Color.R, 1, 0.5f);

        TimeStateFader fader = Ease(Add(all, "moon").Add<TimeStateFader>());
        MeshRenderer moon = fader.SceneObject.Add<MeshRenderer>(), light = Add(all, "light").Add<MeshRenderer>();
        moon.SharedMaterial = light.SharedMaterial = paper;
        (fader.Renderer, fader.OpaqueTime) = (moon, TimeState.Night);
        // Reads the light, not the moon that the fader is given. Both share one material, so the
        // light must fade along.
        m_Followers["renderer"] = (() => light.SharedMaterial!.Color.A, 0, 1);

        Tint stars = Add(all, "stars").Add<Tint>();
        TimeStateFader group = Ease(Add(all, "sky").Add<TimeStateFader>());
        (group.Group, group.OpaqueTime) = (stars, TimeState.Night);
        m_Followers["group"] = (() => stars.Color.A, 0, 1);

        TimeStateMover mover = Ease(Add(all, "owl").Add<TimeStateMover>());
        Moveable owl = mover.SceneObject.Add<Moveable>();
        mover.Targets = [Target(TimeState.Day, -1), Target(TimeState.Night, 2)];
        m_Followers["owl"] = (() => owl.Position.Y, -1, 2);

        TimeStateAudioController audio = Add(all, "crickets").Add<TimeStateAudioController>();
        MusicOnEnable crickets = audio.SceneObject.Add<MusicOnEnable>();
        audio.FadeResponse = 0.05f;
        audio.VolumeTargets = [new() { TimeState = TimeState.Day, VolumeTarget = 0 }, new() { TimeState = TimeState.Night, VolumeTarget = 0.8f }];
        m_Followers["crickets"] = (() => crickets.Volume, 0, 0.8f);

        TimeStateFlipBook book = Add(all, "sun").Add<TimeStateFlipBook>();
        MeshFilter picture = book.SceneObject.Add<MeshFilter>();
        (book.Frames, book.SecondsForFrame) = ([.. Enumerable.Range(0, 30).Select(static frame => new Mesh($"{frame}"))], 0.05f);
        m_Followers["picture"] = (() => Array.IndexOf(book.Frames, picture.SharedMesh), 0, 29);
        all.IsActive = true;
        return all;

        TimeStateMoveTarget Target(TimeState time, float y) => new() { TimeState = time, TargetTransform = Add(all, $"{time}", new(0, y, 0)).Transform };
    }

    /// <summary>
    /// Slow enough to be still under way after 30 steps, and quick enough to arrive within 0.00001
    /// in 150.
    /// </summary>
    static T Ease<T>(T follower) where T : TimeStateEaser
    {
        (follower.Response, follower.Damping) = (0.01f, 0.8f);
        return follower;
    }

    sealed class Sleeper : Component, IRigBehaviourMessageDispatcher
    {
        public List<bool> Heard { get; } = [];

        /// <summary>
        /// Any other kind of message makes the cast throw, and so fails the test.
        /// </summary>
        public void DispatchMessage(RigBehaviourMessage message) => Heard.Add(((TriggerSleepMessage)message).IsSleep);
    }
}

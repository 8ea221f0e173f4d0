/*
 * Plays the game with random but repeatable touches, mouse, keys, text and window sizes. The
 * constructor draws the kind of player from the seed: how many hands, how long they pause, how
 * much mischief they do. Play then runs before each frame and lets each hand take one step, from
 * pressing through moving and turning to lifting, before mischief gets its chance. One generator
 * serves all draws, so adding, removing or reordering a draw changes everything a seed does after
 * it.
 */
using Desktop;
using DezoPlayset.Core;
using DezoTouch;
using Quillory.Triggers;
using Stagehand.UI;

namespace Tests.AppShell;

/// <summary>
/// Hands that know nothing of the game but what can be touched. They tap, try again what they have just tapped, rest on things and carry them
/// to others; sometimes they hit the back key, turn the device or put it away. The same seed does the same, as long as the game does.
/// </summary>
sealed class ClumsyHands
{
    const int Remembered = 16;

    /// <summary>
    /// The first shape stands here twice and is therefore picked two times in five.
    /// </summary>
    static readonly (int Width, int Height)[] s_Shapes = [(1280, 800), (1280, 800), (1024, 768), (2400, 1080), (600, 1000)];

    readonly Random m_Random;
    readonly SdlWindow m_Window;
    readonly DeviceWindow m_Screen;
    readonly Hand[] m_Hands;
    readonly Queue<string> m_Deeds = new();

    /// <summary>In frames, at most.</summary>
    readonly int m_LongestPause;

    readonly float m_Mischief;
    readonly bool m_HasMouse;
    int m_Frame;

    public ClumsyHands(int seed, SdlWindow window)
    {
        m_Random = new(seed);
        m_Window = window;
        m_Screen = new(window, DeviceProfile.Current.Screen);
        // Must be drawn before the hands are made: a mouse means a single hand, otherwise there
        // are one to five.
        m_HasMouse = Happens(0.2f);
        m_Hands = [.. Enumerable.Range(1, m_HasMouse ? 1 : m_Random.Next(1, 6)).Select(static finger => new Hand(finger))];
        m_LongestPause = Pick(10, 30, 200);
        // The chance per frame for each kind of mischief. At 0.001 each comes about once in 1000
        // frames; at 0 it never does.
        m_Mischief = Pick(0, 0.0002f, 0.001f);
        // Comes last because it notes a deed and uses both the window and the screen.
        Reshape(Pick(s_Shapes));
    }

    sealed class Hand(int finger)
    {
        public readonly int Finger = finger;
        public string? Aim;
        public bool IsDown;
        public Vector2 Place;
        public Vector2 Goal;

        /// <summary>Until it is at its goal or, when it isn't down, until it is.</summary>
        public int FramesLeft;

        /// <summary>
        /// How many more places the hand visits before it is lifted.
        /// </summary>
        public int GoalsLeft;
    }

    /// <summary>What they did last, and when, in frames.</summary>
    public string LastDeeds => string.Join('\n', m_Deeds);

    /// <summary>Before each frame.</summary>
    public void Play()
    {
        m_Frame++;
        foreach (Hand hand in m_Hands)
        {
            // A lifted hand waits here too: its goal equals its place, so it stays where it is and
            // nothing is posted.
            if (hand.FramesLeft > 0)
                Move(hand);
            else if (!hand.IsDown)
                Press(hand);
            else if (hand.GoalsLeft > 0)
                Turn(hand);
            else
                Lift(hand, Happens(0.05f) ? FingerPhase.Cancelled : FingerPhase.Ended);
        }
        DoMischief();
        m_Screen.Follow();
    }

    public void LetGo()
    {
        m_Frame++;
        foreach (Hand hand in m_Hands.Where(static hand => hand.IsDown))
            Lift(hand, FingerPhase.Ended);
    }

    void Press(Hand hand)
    {
        // The first press needs an aim. Later ones keep the old place one time in four, which
        // gives repeated taps.
        if (hand.Aim is null || !Happens(0.25f))
            (hand.Place, hand.Aim) = Aim();
        hand.Goal = hand.Place;
        hand.IsDown = true;
        // Next(4) gives 0 to 3, so five presses in eight go nowhere else before they are lifted.
        hand.GoalsLeft = Happens(0.5f) ? 0 : m_Random.Next(4);
        // Three times in five the hold is shorter than 8 frames, otherwise up to 59 or 599. With 0
        // the hand turns or lifts in the next frame.
        hand.FramesLeft = m_Random.Next(Pick(8, 8, 8, 60, 600));
        Point(hand, FingerPhase.Began, hand.Aim);
    }

    /// <summary>
    /// The goal's name goes only into the notes. Aim keeps naming what was pressed, which is what
    /// the hand may be carrying.
    /// </summary>
    void Turn(Hand hand)
    {
        (hand.Goal, string aim) = Aim();
        hand.GoalsLeft--;
        hand.FramesLeft = m_Random.Next(2, 70);
        Note(hand, $"goes to {aim}", hand.Goal);
    }

    void Move(Hand hand)
    {
        // Dividing what remains by the frames that remain gives even steps: 30 to go in 3 frames
        // is 10, 10, 10, and the last step lands exactly. Play calls this only with frames left,
        // so the divisor is at least 1.
        hand.Place += (hand.Goal - hand.Place) / hand.FramesLeft--;
        if (hand.IsDown)
            Point(hand, FingerPhase.Moved);
    }

    void Lift(Hand hand, FingerPhase phase)
    {
        hand.IsDown = false;
        hand.Goal = hand.Place;
        // The inner draw limits the outer one, which favours short pauses. For a longest pause of
        // 10 the result is 1 to 8.
        hand.FramesLeft = m_Random.Next(1, m_Random.Next(2, m_LongestPause));
        Point(hand, phase, "");
    }

    void Point(Hand hand, FingerPhase phase, string? aim = null)
    {
        // A mouse knows only pressed or not, so an end and a cancellation both become a release.
        if (m_HasMouse)
            Input.Post(new MouseInput(hand.Place, phase is FingerPhase.Began or FingerPhase.Moved));
        else
            Input.Post(new FingerInput(hand.Finger, phase, hand.Place));
        // Moves pass no aim and stay out of the notes, where they would soon push out the 16 deeds
        // that are kept.
        if (aim is not null)
            Note(hand, $"{phase} {aim}", hand.Place);
    }

    void DoMischief()
    {
        if (Happens(m_Mischief))
        {
            Note("the back key");
            Input.Post(new KeyInput(KeyCode.Escape, true));
            Input.Post(new KeyInput(KeyCode.Escape, false));
        }
        if (Happens(m_Mischief))
        {
            Note("away and back");
            Session.Current.Pause(true);
            Session.Current.Pause(false);
            // The hands count as lifted without an end being posted. Frames they had left still
            // run out before they press again.
            foreach (Hand hand in m_Hands)
                hand.IsDown = false;
        }
        // Half the time any size, half the time a listed shape. Both are drawn in either case, as
        // arguments are evaluated first.
        if (Happens(m_Mischief))
            Reshape(Pick((m_Random.Next(300, 2400), m_Random.Next(200, 1100)), Pick(s_Shapes)));
        if (Input.TextArea is not null && Happens(0.05f))
            Input.Post(new TextInput(Pick("1", "a", "@", "Ä", " ")));
    }

    void Reshape((int Width, int Height) size)
    {
        Note($"the window has {size.Width} x {size.Height}");
        m_Window.Resize(size.Width, size.Height);
        m_Screen.Follow();
    }

    /// <summary>Most of the time something that can be touched and is seen; now and then what another hand has.</summary>
    (Vector2 Place, string What) Aim()
    {
        // If the picked hand isn't down, the search goes on below as usual.
        if (Happens(0.1f) && Pick(m_Hands) is { IsDown: true, Aim: { } what } other)
            return (other.Place, what);
        // One time in five the list stays empty, which skips the loop and gives a random place on
        // the screen.
        Component[] things = Happens(0.2f) ? [] :
        [
            .. Scene.FindAllAnywhere<TouchArea>(), .. Scene.FindAllAnywhere<TouchTrigger>(), .. Scene.FindAllAnywhere<PassiveTouchSensor>(),
            .. Scene.FindAllAnywhere<Control>(),
        ];
        DeviceScreen screen = DeviceProfile.Current.Screen;
        // Several tries are needed, because a picked thing may have no place or lie outside the
        // screen.
        for (int i = 0; i < 10 && things.Length > 0; i++)
        {
            Component thing = Pick(things);
            if (PlaceOn(thing) is { X: > 0, Y: > 0 } place && place.X < screen.Width && place.Y < screen.Height)
                return (place, $"{thing.SceneObject.Parent?.Name}/{thing.Name}");
        }
        return (new(m_Random.Next(screen.Width), m_Random.Next(screen.Height)), "anything");
    }

    /// <summary>
    /// Null means the thing can't be aimed at: it answers anywhere, can't be used, or lacks a
    /// camera, collider or canvas.
    /// </summary>
    Vector2? PlaceOn(Component thing) => thing switch
    {
        TouchArea { TouchAnywhere: false, Camera: { } camera } area => PlaceIn(area.Bounds, camera),
        TouchTrigger { GameController.CameraController.Camera: { } camera } trigger when (trigger.Box ?? (Collider?)trigger.Sphere) is { } collider => PlaceIn(collider.Bounds, camera),
        PassiveTouchSensor { Camera: { } camera, Colliders: [{ } collider, ..] } => camera.SceneToScreen(collider.Transform.ToScenePoint(collider.Center.AsVector3())).AsVector2(),
        Control { CanBeUsed: true } control when control.FindAbove<Canvas>() is { } canvas => canvas.ToScreen(control.Transform.ToScenePoint(new(control.Transform.Rect.Center, 0))),
        _ => null,
    };

    /// <summary>
    /// Strays from the centre by at most half the extents in X and Y, so not every touch hits the
    /// middle.
    /// </summary>
    Vector2 PlaceIn(in Bounds bounds, Camera camera) =>
        camera.SceneToScreen(bounds.Center + bounds.Extents * new Vector3(m_Random.NextSingle() - 0.5f, m_Random.NextSingle() - 0.5f, 0)).AsVector2();

    /// <summary>
    /// The height is turned over for the notes: on a screen 800 high, a Y of 100 is written as 700.
    /// </summary>
    void Note(Hand hand, string deed, Vector2 place) => Note($"{hand.Finger} {deed} at {place.X:0} {DeviceProfile.Current.Screen.Height - place.Y:0}");

    void Note(string deed)
    {
        m_Deeds.Enqueue($"{m_Frame}: {deed}");
        if (m_Deeds.Count > Remembered)
            m_Deeds.Dequeue();
    }

    bool Happens(float chance) => m_Random.NextSingle() < chance;

    /// <summary>
    /// A value given more than once is picked more often. At least one is needed, since indexing an
    /// empty span throws.
    /// </summary>
    T Pick<T>(params ReadOnlySpan<T> things) => things[m_Random.Next(things.Length)];
}

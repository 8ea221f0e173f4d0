/*
 * Checks sliding panels at three levels: one step of the slider by itself, a panel under a finger
 * with its own driver, and a pair that one driver keeps opposed. AddPanel gives the bare panel,
 * which moves only when something calls it, and AddDrivenPanel adds the driver for the second
 * level. Positions are local, with stops at -2 and 2, and speeds are units per step.
 */
using DezoPlayset.Core;
using DezoPlayset.Spots.Common;

namespace Tests.Playset;

public sealed class PanelTests : Playground
{
    /// <summary>
    /// Silent samples do, since the recording is asked for volumes.
    /// </summary>
    static readonly SoundClip s_Knock = SoundClip.FromSamples("knock", new float[4410]);

    /// <summary>Slides from -2 to 2, and knocks at the ends.</summary>
    SlidingPanel AddPanel(float x, float y = 0, SlidingPanel.Orientations orientation = SlidingPanel.Orientations.Horizontal)
    {
        // Kept off stage until stops, handle and sound are set, and only then put under the
        // scenery.
        SceneObject thing = SceneObject.OffStage("panel"), knock = Add(Root, "knock");
        thing.Transform.LocalPosition = new(x, y, 0);
        (knock.Add<SoundSource>().Clip, knock.Find<SoundSource>()!.Volume) = (s_Knock, 0.5f);
        thing.Add<Moveable>();
        Stage.AddHandle(thing, default, new(0.5f));
        SlidingPanel panel = thing.Add<SlidingPanel>();
        panel.Orientation = orientation;
        panel.m_StopA = -2;
        panel.m_StopB = 2;
        panel.DragStiffness = 0.4f;
        panel.Friction = 0.08f;
        panel.TapStrength = 0.3f;
        (panel.ImpactAudio, panel.ImpactVolumeRange) = (knock, 0.2f);
        thing.Transform.SetParent(Scenery.Transform);
        return panel;
    }

    SlidingPanel AddDrivenPanel(float x)
    {
        SlidingPanel panel = AddPanel(x);
        panel.SceneObject.Add<SlidingPanelDriver>();
        return panel;
    }

    /// <summary>
    /// The rows give start, speed, end, whether it is stopped, and the speed left. From 1.9 a speed
    /// of 0.5 would lead to 2.4, so it is cut to 2 and the speed is gone, while 1.8 + 0.195 = 1.995
    /// stays short of the stop and keeps its speed.
    /// </summary>
    [Theory]
    [InlineData(1.9f, 0.5f, 2, true, 0)]
    [InlineData(-1.9f, -0.5f, -2, true, 0)]
    // Close to a stop but not past it, it goes on.
    [InlineData(1.8f, 0.195f, 1.995f, false, 0.195f)]
    [InlineData(0, 0.5f, 0.5f, false, 0.5f)]
    public void A_panel_ends_at_its_stops(float from, float speed, float to, bool isStopped, float speedAfter)
    {
        foreach (SlidingPanel.Orientations orientation in Enum.GetValues<SlidingPanel.Orientations>())
        {
            bool isLevel = orientation == SlidingPanel.Orientations.Horizontal;
            SlidingPanel panel = AddPanel(isLevel ? from : 0, isLevel ? 0 : from, orientation);
            panel.Friction = 0;
            // Both axes get the speed, so that a panel which fails to drop the one across its rail
            // is noticed.
            panel.SetVelocity(new(speed, speed));
            panel.UpdateSlider();
            Vector2 axis = isLevel ? Vector2.UnitX : Vector2.UnitY;
            Assert.Equal((to * axis, isStopped, speedAfter * axis), (panel.Moveable!.LocalPosition, panel.IsStopped, panel.Moveable.LocalVelocity),
                (a, b) => Vector2.Distance(a.Item1, b.Item1) + Vector2.Distance(a.Item3, b.Item3) < 0.0001f && a.Item2 == b.Item2);
            // Progress runs from 0 at the first stop to 1 at the second: 0.5 gives 2.5 / 4 =
            // 0.625.
            Assert.Equal((to + 2) / 4, panel.Progress, 0.001f);
        }
    }

    [Fact]
    public void A_panel_follows_the_finger_and_glides_to_the_farther_stop_after_a_tap()
    {
        SlidingPanel panel = AddDrivenPanel(-0.5f);
        using SoundRecording recording = new(Session);
        // Begun and lifted at the same point, this is a tap. From -0.5 the stop at -2 is 1.5 away
        // and the one at 2 is 2.5 away, so it glides to 2.
        Draw(1, new(-0.5f, 0), new(-0.5f, 0), 1);
        Lift(1, new(-0.5f, 0));
        Tick(60);
        Assert.Equal((2, true), (panel.Moveable!.LocalPosition.X, panel.IsStopped));

        // No finger pulls it past its stop; away from there it comes at once.
        Draw(1, new(2, 0), new(4, 0), 20);
        Tick(10);
        Assert.Equal(2, panel.Moveable.LocalPosition.X, 0.001f);
        Carry(1, new(4, 0), new(0, 0), 20);
        Tick(20);
        Assert.Equal((0, false), ((int)MathF.Round(panel.Moveable.LocalPosition.X * 100), panel.IsStopped));
        Lift(1, new(0, 0));

        // However often it knocks, it is as loud as it was fast.
        for (int i = 0; i < 2; i++)
        {
            foreach (float speed in (float[])[0.01f, 0.1f, 0.4f])
            {
                (panel.Moveable.LocalPosition, panel.Friction) = (new(1.9f, 0), 0);
                panel.SetVelocity(new(speed, 0));
                Tick(20);
                // A frame in the middle, away from both stops, lets the next run arrive anew.
                panel.Moveable.LocalPosition = default;
                Tick();
            }
        }
        // Speed over the range of 0.2, at most 1, times the source's 0.5: 0.1 gives 0.25 and 0.4
        // gives 0.5. The run at 0.01 also reaches the stop but leaves no sound. The one skipped
        // was heard before these runs.
        Assert.Equal([0.25f, 0.5f, 0.25f, 0.5f], recording.Heard.Skip(1).Select(sound => MathF.Round(sound.Volume, 3)));
    }

    [Fact]
    public void Of_a_pair_each_goes_where_the_other_does_not()
    {
        // Neither panel gets a driver of its own, since the shared one moves both.
        SlidingPanel left = AddPanel(-1), right = AddPanel(1);
        DualSlidingPanelDriver driver = Root.Add<DualSlidingPanelDriver>();
        (driver.SlidingPanelA, driver.SlidingPanelB) = (left, right);
        left.SetVelocity(new(0.1f, 0));
        Tick();
        // Before anybody has touched them, they stay where they are.
        Assert.Equal(-1, left.Moveable!.LocalPosition.X);

        Draw(1, new(-1, 0), new(-1.5f, 0), 10);
        Tick(20);
        // The two progresses add up to 1: the left one at -1.5 is at 0.125, so the right one goes
        // to 0.875, which is 1.5.
        Assert.Equal((-1.5f, 1.5f), (left.Moveable.LocalPosition.X, right.Moveable!.LocalPosition.X), (a, b) => Math.Abs(a.Item1 - b.Item1) + Math.Abs(a.Item2 - b.Item2) < 0.02f);
        // Another finger on the other one changes nothing, neither when it comes nor when it goes.
        Draw(2, new(1.5f, 0), new(1.5f, 0), 1);
        Lift(2, new(1.5f, 0));
        Assert.Equal((left, left.Grabbable), (driver.ActivePanel, driver.CurrentGrabbable));
        Carry(1, new(-1.5f, 0), new(-1, 0), 10);
        Lift(1, new(-1, 0));
        // The pair is free again only when the finger that took it first has gone.
        Assert.Null(driver.CurrentGrabbable);
    }
}

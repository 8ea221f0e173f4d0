/*
 * Checks the ride down a SocketSlide: its length and direction, and what becomes of it when the
 * rider is grabbed, the slide is switched off or the rider is destroyed. Furnish builds one slide
 * above a floor that serves as its exit, and AddRider sets a toy on one of its five places, from
 * where Tick carries it on. MovingSockets holds something only while somebody rides, so the tests
 * look there for remains.
 */
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace Tests.Playset;

/// <summary>Whoever comes to a slide rides down, unless a finger has other plans.</summary>
public sealed class SlideTests : Playground
{
    /// <summary>
    /// Both are set by Furnish and used by the tests; the exit is where a rider has to arrive.
    /// </summary>
    SocketSlide m_Slide = null!;
    Socket m_Exit = null!;

    private protected override void Furnish(PlaysetStage stage)
    {
        m_Exit = stage.AddFloor("exit", stage.Scenery, new(2, -1), new(12, -1));
        SceneObject riders = stage.AddLayer("slide");
        // Four points of the curve, from the top left to the bottom right. The last lies at x
        // 2.14, just past the left end of the exit floor at 2, so riders come off above it.
        m_Slide = Slides.Add(riders, [new(-0.96f, 2.62f), new(0.42f, 2.66f), new(0.33f, -0.04f), new(2.14f, 0.32f)]);
        m_Slide.LeftSlideSocket = m_Exit;
    }

    /// <summary>
    /// Searched anew at each use, so a test sees at once if a ride has used up or added a place.
    /// </summary>
    Socket[] Places => [.. m_Slide.FindAllBelow<Socket>().Where(static socket => socket.Name == "SlideSocket")];

    Piece AddRider(string name, int place = 0)
    {
        Piece rider = MakeToy(name);
        // The seat with its ButtAnchor is there before the toy is attached to the place.
        Add(rider.SceneObject, "seat").Add<ButtAnchor>();
        Stagehand.Scene.Active.Add(rider.SceneObject);
        Places[place].Attach(rider);
        return rider;
    }

    [Fact]
    public void A_ride_lasts_a_second_and_goes_on_at_the_end()
    {
        // The places begin at the top and lie a sixth of the curve apart; the last sixths are free
        // of them.
        Assert.Equal([0, 1 / 6f, 2 / 6f, 0.5f, 4 / 6f], Places.Select(static place => place.Find<BezierAnchor>()!.CurveProgress), (a, b) => Math.Abs(a - b) < 0.001f);
        // Two at once, the second starting a third of the curve ahead.
        Piece first = AddRider("first"), second = AddRider("second", 2);
        int frames = 0;
        List<float> way = [];
        while (!m_Exit.Contains(first) && frames < 120)
        {
            Tick();
            frames++;
            way.Add(first.Moveable!.Position.X);
            // At most one moving socket for each of the two riders, while the five places stay as
            // they are.
            Assert.True(m_Slide.MovingSockets.Count <= 2 && Places.Length == 5);
        }
        // At 60 frames a second this is 0.9 to 1.2 seconds.
        Assert.InRange(frames, 54, 72);
        // Equal to its sorted self, so x never goes back, although the third point of the curve
        // lies to the left of the second.
        Assert.Equal(way.Order(), way);
        Assert.Empty(m_Slide.MovingSockets);
        // It leaves with some speed; a second later it has moved on from the end of the slide, but
        // not far.
        Assert.True(first.Moveable!.Velocity.X > 0.05f);
        Tick(60);
        Assert.True(m_Exit.Contains(first) && m_Exit.Contains(second));
        Assert.InRange(first.Moveable.Position.X, 2.5f, 6);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(30)]
    public void Whoever_is_grabbed_stays_in_the_hand(int frame)
    {
        Piece rider = AddRider("rider"), other = AddRider("other", 3);
        Tick(frame);
        // Taken after the ride has gone on for the given frames, so the finger meets the rider
        // where it is now.
        Vector2 place = Middle(rider);
        Finger(1, FingerPhase.Began, place);
        Tick();
        Assert.True(Hand.Contains(rider));
        Carry(1, place, new(-3, 3), 20);
        // Long enough for a ride, so the slide would have had time to pull the rider back, and the
        // other one arrives undisturbed.
        Tick(80);
        Assert.True(Hand.Contains(rider));
        Assert.True(m_Exit.Contains(other));
        Assert.Empty(m_Slide.MovingSockets);

        // It is as welcome as before.
        Carry(1, new(-3, 3), new(-0.9f, 3.1f), 20);
        Tick(20);
        Lift(1, new(-0.9f, 3.1f));
        Until("it has come down", () => m_Exit.Contains(rider), 3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void A_slide_that_was_switched_off_takes_its_riders_on(int frame)
    {
        Piece rider = AddRider("rider");
        Tick(frame);
        // In the middle of the ride or right after its start. The ten frames while it is off must
        // not lose the rider, who arrives after it is on again.
        m_Slide.SceneObject.IsActive = false;
        Tick(10);
        m_Slide.SceneObject.IsActive = true;
        Until("it has come down", () => m_Exit.Contains(rider), 3);
        Assert.Empty(m_Slide.MovingSockets);

        // It is as welcome as before.
        Places[0].Attach(rider);
        Until("it has come down once more", () => m_Exit.Contains(rider), 3);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    public void A_rider_that_is_destroyed_leaves_nothing_behind(int frame)
    {
        Piece rider = AddRider("rider");
        Tick(frame);
        rider.SceneObject.Destroy();
        Tick(5);
        Assert.Empty(m_Slide.MovingSockets);
        // Counts sockets of any name, so a moving one that was left below the slide would show up
        // too.
        Assert.Equal(5, m_Slide.FindAllBelow<Socket>().Length);
    }
}

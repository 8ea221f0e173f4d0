/*
 * Tests how a WaypointMover takes its object from one waypoint to another and when it tells of its
 * arrival, and how a ScreenEdgePositioner keeps to its edge. The constructor lays out three
 * waypoints, at (0, 0), (1, 0) and (0, 2), and m_Arrivals collects each index that the mover
 * reports, in order.
 */
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;

namespace Tests.Crew;

public sealed class MoverTests : ControlTable
{
    readonly List<int> m_Arrivals = [];
    readonly WaypointMover m_Mover;

    public MoverTests()
    {
        SceneObject page = Add("page");
        page.Add<Moveable>();
        m_Mover = page.Add<WaypointMover>();
        (m_Mover.Spring, m_Mover.Damping) = (0.1f, 0.2f);
        m_Mover.WaypointTransforms = [Add("first").Transform, Add("second", place: new(1, 0)).Transform, Add("third", place: new(0, 2)).Transform];
        m_Mover.DidReachWaypoint += (index, _) => m_Arrivals.Add(index);
    }

    Vector2 Place => m_Mover.Transform.Position.AsVector2();

    [Fact]
    public void It_glides_and_tells_once_that_it_is_there()
    {
        m_Mover.MoveTo(1, animated: true);
        Tick();
        // The first step fits distance 1 × spring 0.1 × (1 − damping 0.2) = 0.08.
        Assert.Equal(0.08f, Place.X, 0.0001f);
        Assert.Empty(m_Arrivals);
        Tick(200);
        Assert.Equal([1], m_Arrivals);
        Assert.Equal(1, Place.X, 0.02f);
        m_Mover.MoveTo(1, animated: true);
        // Whoever asks for the place where it already is gets an answer too, and before any tick.
        Assert.Equal([1, 1], m_Arrivals);
    }

    [Fact]
    public void At_once_it_is_there_before_the_call_returns()
    {
        m_Mover.MoveTo(2, animated: false);
        Assert.Equal(new Vector2(0, 2), Place);
        // After the last of three waypoints comes the first again.
        m_Mover.MoveToNext(animated: false);
        Assert.True(m_Mover.IsAtWaypoint(0));
        // To nowhere, it stays.
        m_Mover.MoveTo(7, animated: true);
        Tick();
        // The unknown waypoint 7 is reported as -1, so a caller who waits for the arrival isn't
        // left waiting.
        Assert.Equal([2, 0, -1], m_Arrivals);
        Assert.Equal(Vector2.Zero, Place);
    }

    [Theory]
    [InlineData(HorizontalAlign.Left, VerticalAlign.Top, -6.4f, 4)]
    [InlineData(HorizontalAlign.Centre, VerticalAlign.Middle, 0, 0)]
    [InlineData(HorizontalAlign.Right, VerticalAlign.Bottom, 6.4f, -4)]
    public void What_belongs_to_an_edge_stays_there_when_the_screen_changes(HorizontalAlign horizontal, VerticalAlign vertical, float x, float y)
    {
        ScreenEdgePositioner edge = Add("edge").Add<ScreenEdgePositioner>();
        edge.Camera = Camera;
        edge.Horizontal = horizontal;
        edge.Vertical = vertical;
        Tick();
        Assert.True(Vector2.Distance(new(x, y), edge.Transform.Position.AsVector2()) < 0.001f);
        DeviceProfile.Current.Screen.Resize(2400, 1000);
        Tick(2);
        // The height in view stays the same and the width follows the shape of the screen: at 2400
        // × 1000 the edge moves from 6.4 to 9.6, while y remains 4.
        Assert.True(Vector2.Distance(new(x * 1.5f, y), edge.Transform.Position.AsVector2()) < 0.001f);
    }
}

using DezoPlayset.Bezier;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace Content.Playset;

/// <summary>Slides, on which whatever is let go rides down.</summary>
static class Slides
{
    /// <param name="on">Lies behind whatever hides the riders.</param>
    /// <param name="way">The curve of the slide: start, its control, the control of the end, and the end.</param>
    /// <param name="size">The scale in which the object is shown. Riders keep their own size.</param>
    public static SocketSlide Add(SceneObject on, ReadOnlySpan<Vector2> way, float size = 1)
    {
        BezierRenderer path = Author.Add<BezierRenderer>(on);
        path.Mode = BezierRenderer.UpdateMode.Manual;
        (path.StartPoint!.LocalPosition, path.StartControl!.LocalPosition) = (way[0].AsVector3(), way[1].AsVector3());
        (path.EndControl!.LocalPosition, path.EndPoint!.LocalPosition) = (way[2].AsVector3(), way[3].AsVector3());
        Author.Add<BezierDock>(on).BezierRenderer = path;
        SocketSlide slide = Author.Add<SocketSlide>(on);
        slide.Acceleration = 7;
        slide.Density = 6;
        slide.SocketPathLength = 0.7f;
        (slide.FinishXVelocity, slide.RandomVelocityMultiplier) = (0.7f, 0.6f);
        slide.SlideSocketTemplate = slide.MovingSocketTemplate = BuildSeat(on, path.EndPoint, size);
        return slide;
    }

    static SceneObject BuildSeat(SceneObject on, Transform end, float size)
    {
        SceneObject seat = PlaysetStage.AddLayer("seat", on);
        seat.IsActive = false;
        Author.Add<Moveable>(seat);
        Author.Add<Rotatable>(seat);
        // Leans back, but not as far as the slide.
        Author.Add<BezierAnchor>(seat).RotationAmount = -0.5f;
        Stacks.AddSeat(seat).Scale = 1 / size;
        Author.Add<RideExit>(seat).Exit = end;
        // They would stick out below the slide.
        Author.Add<LockAttachedLegs>(seat).HideLegsToo = true;
        Author.Add<DetachOnGrab>(seat).Mode = DetachOnGrab.DetachMode.Immediate;
        return seat;
    }
}

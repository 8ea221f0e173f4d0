using Content.Playset;
using DezoPlayset.Bezier;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A tower with a slide. Whatever is let go there rides down.</summary>
static class Slide
{
    const float Size = 0.85f;

    /// <summary>The way of whoever sits on it.</summary>
    static readonly Vector3[] s_Way = [new(-0.96f, 2.62f, 0), new(0.42f, 2.66f, 0), new(0.33f, -0.04f, 0), new(2.14f, 0.32f, 0)];

    /// <returns>It needs a place for those who have reached the end.</returns>
    public static SocketSlide AddTo(Materials materials)
    {
        Site site = new(materials, "slide");
        SceneObject slide = site.AddLayer("slide", 1204, 666);
        slide.Transform.LocalScale = new(Size, Size, 1);
        ArtPart drawn = materials.Life("slide");
        site.Draw(slide, drawn, "slide-shadow", "slide-back", "slide-floor");
        SceneObject riders = PlaysetStage.AddLayer("riders", slide);
        site.Draw(slide, drawn, "slide-ladder", "slide-front", "slide-roof");

        BezierRenderer way = Author.Add<BezierRenderer>(riders);
        way.Mode = BezierRenderer.UpdateMode.Manual;
        (way.StartPoint!.LocalPosition, way.StartControl!.LocalPosition) = (s_Way[0], s_Way[1]);
        (way.EndControl!.LocalPosition, way.EndPoint!.LocalPosition) = (s_Way[2], s_Way[3]);
        Author.Add<BezierDock>(riders).BezierRenderer = way;
        SocketSlide ride = Author.Add<SocketSlide>(riders);
        (ride.Acceleration, ride.Density, ride.SocketPathLength) = (7, 6, 0.7f);
        (ride.FinishXVelocity, ride.RandomVelocityMultiplier) = (0.8f, 0.6f);
        ride.SlideEnterSound = materials.Sounds.Takes("slide-down");
        ride.SlideSocketTemplate = ride.MovingSocketTemplate = BuildSeat(riders);
        return ride;
    }

    static SceneObject BuildSeat(SceneObject riders)
    {
        SceneObject seat = PlaysetStage.AddLayer("seat", riders);
        seat.IsActive = false;
        Author.Add<Moveable>(seat);
        Author.Add<Rotatable>(seat);
        // Leans back, but not as far as the slide.
        Author.Add<BezierAnchor>(seat).RotationAmount = -0.5f;
        Stacks.AddSeat(seat).Scale = 1 / Size;
        // They would stick out below the slide.
        Author.Add<LockAttachedLegs>(seat).HideLegsToo = true;
        Author.Add<DetachOnGrab>(seat).Mode = DetachOnGrab.DetachMode.Immediate;
        return seat;
    }
}

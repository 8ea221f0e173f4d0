using Content.App;
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Spots.Common;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A horse that rocks on its spring, and whoever rides it rocks along.</summary>
static class SpringHorse
{
    public static void AddTo(MeadowKit kit)
    {
        Site site = new(kit, "spring horse");
        SceneObject horse = site.AddLayer("spring horse", 2665, 700);
        horse.Transform.LocalScale = new(0.8f, 0.8f, 1);
        ArtPart drawn = kit.Life("spring-horse"), torso = drawn["spring-horse-body"];
        site.Draw(horse, drawn, "spring-horse-shadow", "spring-horse-base", "spring-horse-spring");
        SceneObject spring = horse.Part("spring-horse-spring paper/spring-horse-spring");
        RotationSpring bend = Springs.Swing(spring, new(0, 0.72f), 0.8f, 22);
        StretchSpring stretch = Springs.Squash(spring, 0.72f);
        bend.Damping = 0.04f;
        stretch.Damping = 0.1f;
        stretch.StretchLimit = 0.1f;

        // Tied to the upper end of the spring, it turns with it.
        SceneObject body = PlaysetStage.AddLayer("body", horse, torso.Position);
        Author.Add<Moveable>(body);
        PartDriver driver = spring.Find<PartDriver>()!;
        MoveableDock dock = Author.Add<MoveableDock>(spring);
        (driver.Dock, driver.DriverPriority) = (dock, 10);
        MoveableAnchor anchor = Author.Add<MoveableAnchor>(body);
        anchor.Dock = dock;
        anchor.PositionTracking = 1;
        anchor.RotationTracking = 1;
        site.Draw(body, torso, "spring-horse-tail", "spring-horse-body-over", "spring-horse-seat", "spring-horse-body-over-2");
        Springs.Swing(body.Part("spring-horse-tail paper/spring-horse-tail"), new(-0.2f, -0.3f), 0.6f, 30);
        Stacks.AddSeat(body, "saddle", new(-0.18f, 0.74f));
        site.Draw(body, torso, "spring-horse-handle");

        kit.Stage.AddHandle(body, new(0.05f, 0.8f), new(1.1f, 0.9f));
        SpringRideDragger dragger = Author.Add<SpringRideDragger>(body);
        dragger.Rotatable = spring.Find<Rotatable>();
        dragger.Stretchable = spring.Find<Stretchable>();
        dragger.Grabbable = body.Find<Grabbable>();
        // Farther down it would lie on the ground.
        dragger.Limit = 0.25f;
        Author.Add<SpringRideDriver>(body);
        PushOnTouch push = Author.Add<PushOnTouch>(body);
        push.Target = bend;
        push.Force = new(0.05f, 0);
        push.Audio = kit.Sounds.Takes("spring-horse");
    }
}

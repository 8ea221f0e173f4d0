using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;

namespace Content.Meadow;

/// <summary>The owl, which lives in the apple tree and dozes by day, half hidden. A tap on it brings the night.</summary>
static class Owl
{
    /// <param name="tree">Its trunk is there, but not yet its crown.</param>
    public static void AddTo(MeadowKit kit, SceneObject tree)
    {
        SceneObject hollow = PlaysetStage.AddLayer("hollow", tree, new(0.01f, 0.7f));
        SceneObject back = kit.Bench.PlaceWhole(kit.Life("tree-hollow"), hollow);
        back.Transform.LocalPosition = default;
        SceneObject owl = Author.Object("owl", hollow);
        SceneObject look = kit.Bench.PlaceWhole(kit.Life("hollow-owl"), owl);
        look.Transform.LocalPosition = default;
        kit.Bench.PlaceWhole(kit.Life("tree-hollow-rim"), hollow).Transform.LocalPosition = default;

        Author.Add<Moveable>(owl);
        TimeStateMover mover = Author.Add<TimeStateMover>(owl);
        (mover.Response, mover.Damping) = (0.02f, 0.8f);
        mover.Targets = [AddPlace(hollow, TimeState.Day, -0.16f), AddPlace(hollow, TimeState.Night, 0)];
        Sky.AddSwitch(kit, hollow, TimeState.Night, back.Find<MeshFilter>()!.SharedMesh!.Bounds, "voice-hummed-hello").Target = Springs.Squash(look, 0.5f);
        HideOnTouch hide = Author.Add<HideOnTouch>(hollow);
        (hide.Look, hide.Seconds) = (owl.Transform, 1.5f);
    }

    static TimeStateMoveTarget AddPlace(SceneObject below, TimeState time, float height)
    {
        SceneObject place = Author.Object($"by {time}", below);
        place.Transform.LocalPosition = new(0, height, 0);
        return new() { TimeState = time, TargetTransform = place.Transform };
    }
}

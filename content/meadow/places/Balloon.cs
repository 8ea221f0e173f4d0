using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The balloon, which hangs on its thread and can be pulled along the sky. Whoever is heavy draws it down to the water.</summary>
static class Balloon
{
    public static void AddTo(MeadowKit kit)
    {
        const float Size = 1.3f;
        Site site = new(kit, "balloon");
        SceneObject rail = site.AddLayer("balloon", 1860, 0);
        rail.Transform.LocalScale = new(Size, Size, 1);
        ArtPart drawn = kit.Bench.Drawing("meadow")["balloon"];
        Vehicles.Add(rail, (-9.5f, 9)).Find<HideNobody>()!.SparesPlaces = true;
        SceneObject body = Vehicles.AddBody(kit.Stage, rail, new(-0.7f, -2.7f, 1.4f, 2.3f));
        VehicleSuspension thread = body.Find<VehicleSuspension>()!;
        // So slow that it floats.
        thread.Mass = 100;
        thread.Stiffness = 0.08f;
        thread.Damping = 0.03f;
        thread.m_Gravity = 0.07f;
        (thread.UpperLimit, thread.LowerLimit) = (0, -3.1f / Size);

        SceneObject swinging = PlaysetStage.AddLayer("swinging", body);
        Springs.Sway(swinging, new(0, -2), 6.5f, 1.8f, 1);
        SceneObject envelope = kit.Bench.PlaceMesh(drawn, PlaysetStage.AddLayer("envelope", swinging));
        envelope.Transform.LocalPosition = default;
        Stacks.AddPlace(swinging, "basket", new(0, -2.48f), 0.32f, rim: 1).Find<CatchInFront>()!.CountsFaces = true;
        SceneObject basket = site.Draw(swinging, drawn["balloon-basket"]);
        // Parts that answer a finger by themselves get outlines for it, which also hide what is behind them. These leave the answer to the whole balloon, so theirs are added here.
        Shapes.AddHulls(envelope, drawn.Mesh!);
        Shapes.AddHulls(basket, drawn["balloon-basket"].Mesh!);
        PushOnTouch push = Author.Add<PushOnTouch>(rail);
        push.Target = swinging.Find<RotationSpring>();
        push.Force = new(0.02f, 0);
        push.Audio = kit.Sounds.Takes("balloon-float");
    }
}

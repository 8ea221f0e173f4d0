using Content.App;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Gestures;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Playset;

/// <summary>What single toys do when they are touched, carried or sat upon. The voice that each of them has stands in <see cref="Toys"/>.</summary>
sealed class ToyGestures(Workbench bench, PlaysetStage stage, Sounds sounds)
{
    /// <param name="top">For what stands on it.</param>
    public void AddTo(Piece toy, SceneObject body, Socket? top)
    {
        switch (toy.SKU)
        {
            case "drum":
                Strike(toy, top, 0.5f, "drum-low", "drum-middle", "drum-high");
                break;
            case "cushion":
                Strike(toy, top, 1, "cushion");
                break;
            case "umbrella":
                Open(toy, body.Part("umbrella-canopy"));
                break;
            case "pinwheel":
                Blow(AddWhileCarried(toy), body.Part("pinwheel-wheel"), -0.0017f, gusts: 0);
                break;
            case "kite":
                Fly(toy, body);
                break;
            case "watering-can":
                SceneObject pouring = Tilt(toy, body, new(0.74f, 0.62f), -38, "weather/raindrop-3", "#FFFFFF", 45);
                sounds.Loop("watering-can-pour", toy.Find<Moveable>()!, 12, pouring);
                Author.Add<WateringDriver>(pouring).Spout = pouring.Find<Pour>()!.Drops!.Transform;
                break;
            case "teapot":
                // Enough for one cup.
                Author.Add<GestureAudio>(Tilt(toy, body, new(0.77f, 0.72f), -34, "effects/snow-2", "#C98A4B", 0)).BeginAudio = sounds.Takes("teapot-pour");
                break;
        }
    }

    void Strike(Piece toy, Socket? top, float radius, params string[] fromMiddleToRim)
    {
        StrikeAudio strike = Author.Add<StrikeAudio>(toy.SceneObject);
        strike.Audio = [.. fromMiddleToRim.Select(sound => sounds.Takes(sound))];
        strike.Radius = radius;
        strike.Top = top;
    }

    void Open(Piece umbrella, SceneObject canopy)
    {
        SceneObject open = AddWhileCarried(umbrella, linger: 0.6f);
        umbrella.Find<WhileCarried>()!.GoesOnOnHeads = true;
        GestureAudio audio = Author.Add<GestureAudio>(open);
        (audio.BeginAudio, audio.EndAudio) = (sounds.Takes("umbrella-open"), sounds.Takes("umbrella-close"));
        Unfold unfold = Author.Add<Unfold>(canopy);
        unfold.Gesture = open;
        unfold.OpenTime = 0.2f;
        unfold.CloseTime = 0.42f;
        MeshFilter picture = canopy.Find<MeshFilter>()!;
        unfold.Frames = [.. bench.Drawing("toys").Frames("umbrella-opens").Select(bench.Whole), picture.SharedMesh];
        picture.SharedMesh = unfold.Frames[0];
    }

    void Fly(Piece kite, SceneObject body)
    {
        SceneObject flying = AddWhileCarried(kite, delay: 0.15f, linger: 0.3f);
        sounds.Loop("kite-loop", kite.Find<Moveable>()!, 12, flying);
        LeanOver(flying, body.Parent!, 16);
        LeanOver(flying, body.Part("kite-tail"), 14);
        Blow(flying, body.Parent!, 0.004f, gusts: 0.9f);
        Blow(flying, body.Part("kite-tail"), 0.03f, gusts: 1.9f);
    }

    /// <summary>Lets a toy bend forward and pour once it has been held for a moment.</summary>
    /// <param name="spout">Seen from its feet.</param>
    /// <param name="rate">Drops in a second; without any they come for as long as it takes to fill a cup.</param>
    SceneObject Tilt(Piece toy, SceneObject body, Vector2 spout, float degrees, string drop, string color, float rate)
    {
        SceneObject tilted = AddWhileCarried(toy, delay: 0.45f), drops = Author.Object("drops", body);
        LeanOver(tilted, body.Parent!, degrees);
        drops.Transform.LocalPosition = new(spout, 0);
        ParticleSystem water = Particles.Add(bench, drops, drop).In(stage.Scenery);
        water.Rate = rate > 0 ? rate : 70;
        water.Duration = rate > 0 ? 1 : 1.3f;
        water.Loops = rate > 0;
        water.PlaysOnWake = false;
        water.Life = new(0.4f, 0.5f);
        water.StartSpeed = 0;
        water.Spread = 0;
        water.Size = rate > 0 ? new(0.2f, 0.34f) : new(0.42f, 0.5f);
        water.Area = rate > 0 ? new(0.2f, 0.1f) : new(0.02f);
        water.Gravity = new(0, -11);
        water.Colors = new(Color.Parse(color), Color.Parse(color));
        Author.Add<Pour>(tilted).Drops = water;
        return tilted;
    }

    static SceneObject AddWhileCarried(Piece toy, float delay = 0, float linger = 0)
    {
        SceneObject gesture = Author.Object("while carried", toy.SceneObject);
        gesture.IsActive = false;
        WhileCarried carried = Author.Add<WhileCarried>(toy.SceneObject);
        carried.Gesture = gesture;
        carried.Delay = delay;
        carried.Linger = linger;
        return gesture;
    }

    static void LeanOver(SceneObject gesture, SceneObject part, float degrees)
    {
        Lean lean = Author.Add<Lean>(gesture);
        (lean.Spring, lean.Angle) = (part.Find<RotationSpring>(), degrees);
    }

    static void Blow(SceneObject gesture, SceneObject part, float torque, float gusts)
    {
        Wind wind = Author.Add<Wind>(gesture);
        wind.Target = part.Find<RotationSpring>();
        wind.Torque = torque;
        wind.Gusts = gusts;
    }
}

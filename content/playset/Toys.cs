using DezoCore.Depth;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoTouch;
using DezoTouch.Depth;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>The things of the drawings "toys" and "meadow-life", ready to be grabbed.</summary>
sealed class Toys(Workbench bench, PlaysetStage stage, Sounds sounds)
{
    /// <summary>Half of what a small finger hits, however small the toy.</summary>
    const float SmallestReach = 0.45f;

    /// <summary>How far beside a toy a finger still finds it.</summary>
    const float Margin = 0.08f;

    const string Soft = "land-soft", Wood = "land-wood", Metal = "land-metal", Ball = "bounce";

    /// <summary>How much of its speed a toy of that sound keeps when it jumps off the ground again.</summary>
    static readonly Dictionary<string, float> s_Bounciness = new() { [Soft] = 0.16f, [Wood] = 0.24f, [Metal] = 0.3f, [Ball] = 0.62f };

    /// <summary>What each sounds like when it comes down, and how high above its feet it hangs when it is carried: by its handle, its stalk, its middle.</summary>
    static readonly Dictionary<string, (string Sound, float Hang)> s_Kinds = new()
    {
        ["crate"] = (Wood, 0.7f), ["barrel"] = (Wood, 0.9f), ["cushion"] = (Soft, 0.5f), ["ball"] = (Ball, 0.43f), ["bucket"] = (Metal, 1.15f),
        ["lantern"] = (Metal, 1.25f), ["kite"] = (Soft, 0.95f), ["hat-straw"] = (Soft, 0.5f), ["hat-wool"] = (Soft, 0.85f), ["hat-tall"] = (Soft, 0.75f),
        ["umbrella"] = (Soft, 0.5f), ["drum"] = (Wood, 0.5f), ["teapot"] = (Wood, 0.8f), ["watering-can"] = (Metal, 0.85f), ["apple"] = (Soft, 0.75f),
        ["pear"] = (Soft, 0.95f), ["carrot"] = (Soft, 0.9f), ["berry"] = (Soft, 0.6f), ["cookie"] = (Wood, 0.45f), ["fish-bun"] = (Soft, 0.4f),
        ["sandwich"] = (Soft, 0.6f), ["cake-slice"] = (Soft, 0.6f), ["toy-boat"] = (Wood, 0.7f), ["pinwheel"] = (Wood, 0.5f), ["trash-can"] = (Metal, 1.1f),
        ["campfire"] = (Wood, 0.4f), ["hat-melon"] = (Soft, 0.7f), ["hat-rain"] = (Soft, 0.6f),
        ["juice-apple"] = (Metal, 0.5f), ["juice-pear"] = (Metal, 0.5f), ["juice-carrot"] = (Metal, 0.5f), ["juice-berry"] = (Metal, 0.5f),
    };

    /// <summary>Parts that are drawn around a joint but stand firm.</summary>
    static readonly HashSet<string> s_Firm = ["umbrella-stick", "umbrella-canopy", "cake-slice-berry"];

    /// <summary>Stands a toy on a floor, at that x.</summary>
    public void Add(string kind, Socket floor, float x)
    {
        Stock(kind, 0);
        stage.Supply.Place(kind, floor, new(x, 0));
    }

    /// <summary>Lets so many more of a kind be in play at a time, for whatever hands them out.</summary>
    public void Stock(string kind, int count)
    {
        if (!stage.Supply.Has(kind))
            stage.Supply.Add(Make(kind));
        stage.Supply.Stock(kind, count);
    }

    /// <summary>The one of which all others of its kind are copies.</summary>
    Piece Make(string name)
    {
        ArtSheet toys = bench.Drawing("toys");
        ArtPart drawing = (toys.Contains(name) ? toys : bench.Drawing("meadow-life"))[name];
        (string sound, float hang) = s_Kinds[name];
        SceneObject toy = Author.Object(name);
        Author.Add<RigDriver>(toy);
        Author.Add<Moveable>(toy);
        Author.Add<Layer>(toy);
        Author.Add<Socketable>(toy);
        Author.Add<Alignable>(toy);
        Author.Add<Floorable>(toy);
        Author.Add<BounceOnFloor>(toy).Bounciness = s_Bounciness[sound];
        Author.Add<FootAnchor>(Below(toy, "foot", hang));
        Author.Add<HangAnchor>(toy);

        Author.Add<Grabbable>(toy);
        Bounds shape = AddLook(drawing, toy, hang);
        Author.Add<GrabbedPanTarget>(toy);
        Author.Add<TouchAreaGrabber>(toy);
        TouchArea area = Author.Add<TouchArea>(toy);
        (area.Camera, area.UseRendererBounds) = (stage.Camera, false);
        area.Center = new(shape.Center.X, shape.Center.Y - hang);
        area.Extents = Vector2.Max(shape.Extents.AsVector2() + new Vector2(Margin), new(SmallestReach));
        Author.Add<LayerRankedTouchPriority>(toy);

        PieceAudio audio = Author.Add<PieceAudio>(toy);
        (audio.ReleaseAudio, audio.LandAudio) = (sounds.Takes("let-go"), sounds.Takes(sound));
        (audio.SilentSpeed, audio.LoudSpeed) = (0.03f, 0.3f);

        Piece piece = Author.Add<Piece>(toy);
        (piece.SKU, piece.Mass) = (name, shape.Size.X * shape.Size.Y);
        Stacks.Add(piece, hang);
        Meals.MakeEdible(piece);
        return piece;
    }

    /// <summary>Carried, a toy swings from where it hangs; it squashes on its feet. Returns its size without the shadow.</summary>
    Bounds AddLook(ArtPart drawing, SceneObject toy, float hang)
    {
        SceneObject shadow = Below(toy, "shadow", hang), swinging = Below(toy, "swinging", 0), body = Below(swinging, "body", hang);
        Springs.Swing(swinging, new(0, -hang), 0.9f, 14);
        Posture posture = Author.Add<Posture>(toy);
        (posture.Floor, posture.Shadow, posture.Reach) = (stage.Floors, shadow.Transform, 4);
        (posture.Body, posture.Reactor) = (body.Transform, swinging.Find<MotionReactor>());

        foreach (ArtPart part in drawing.Parts)
        {
            if (IsShadow(part))
                bench.Place(part, shadow);
            else
                AddPart(part, bench.Place(part, body));
        }
        Bounds shape = Shapes.Around(drawing.Parts.Where(static part => !IsShadow(part)));
        PushOnTouch push = Author.Add<PushOnTouch>(toy);
        // More than the spring takes: its limit decides how far the toy squashes.
        (push.Target, push.Force, push.Audio) = (Springs.Squash(body, shape.Max.Y), new(0, -1), sounds.Takes("grab"));
        return shape;
    }

    static bool IsShadow(ArtPart part) => part.Name.EndsWith("-shadow", StringComparison.Ordinal);

    /// <summary>What has a joint of its own dangles from it, flames flicker, and the pinwheel goes round.</summary>
    static void AddPart(ArtPart part, SceneObject placed)
    {
        Bounds bounds = part.ToSingleMesh()!.Bounds;
        Vector2 tip = bounds.Center.AsVector2();
        if (part.Name.Contains("-flame"))
            Springs.Flicker(placed, bounds.Max.Y, 0.8f + 0.3f * bounds.Max.Y, 0.06f);
        else if (part.Name == "pinwheel-wheel")
            Springs.Turn(placed, new(0, bounds.Max.Y), 6);
        else if (part.Name == "ball-body")
        {
            Author.Add<Rotatable>(placed).LocalEndPoint = new(0, bounds.Max.Y);
            Author.Add<Rolling>(placed);
        }
        else if (part.Position != Vector2.Zero && tip.Length() > 0.1f && !s_Firm.Contains(part.Name))
            Springs.Swing(placed, tip, 0.6f, 12);
    }

    static SceneObject Below(SceneObject at, string name, float depth)
    {
        SceneObject made = Author.Object(name, at);
        made.Transform.LocalPosition = new(0, -depth, 0);
        return made;
    }
}

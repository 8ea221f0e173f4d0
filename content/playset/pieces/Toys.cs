using Content.App;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Toggles;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>The things of the drawings "toys" and "meadow-life", ready to be grabbed.</summary>
sealed class Toys(Workbench bench, PlaysetStage stage, Sounds sounds) : Pieces(bench, stage, sounds)
{
    const string Lantern = "lantern";

    /// <summary>The hen's egg of the drawings: whole, cracked, and with its chick.</summary>
    const string Egg = "hay-egg";

    /// <summary>How much larger the egg is than it is drawn. Otherwise it would get lost in the hay.</summary>
    const float EggSize = 1.5f;

    const string Soft = "land-soft", Wood = "land-wood", Metal = "land-metal", Ball = "bounce";

    /// <summary>The voice of a toy whose own gesture makes its sound.</summary>
    const string Own = "";

    /// <summary>How much of its speed a toy of that sound keeps when it jumps off the ground again.</summary>
    static readonly Dictionary<string, float> s_Bounciness = new() { [Soft] = 0.16f, [Wood] = 0.24f, [Metal] = 0.3f, [Ball] = 0.62f, ["drum-low"] = 0.24f };

    /// <summary>What a toy is made of, and what it says.</summary>
    /// <param name="Land">Heard when it comes down.</param>
    /// <param name="Hang">How high above its feet it hangs when it is carried: by its handle, its stalk, its middle.</param>
    /// <param name="Voice">Heard when it is touched, in place of a mere grip.</param>
    /// <param name="Rattles">Whether its voice is heard as well when it is shaken, put down, or worn on a head that nods.</param>
    readonly record struct Kind(string Land, float Hang, string? Voice = null, bool Rattles = false);

    static readonly Dictionary<string, Kind> s_Kinds = new()
    {
        ["crate"] = new(Wood, 0.7f, "land-wood"), ["barrel"] = new(Wood, 0.9f, "land-wood"), ["cushion"] = new(Soft, 0.5f, Own), ["ball"] = new(Ball, 0.43f),
        ["bucket"] = new(Metal, 1.15f, "lantern", true), ["lantern"] = new(Metal, 1.25f, "lantern", true), ["kite"] = new(Soft, 0.95f, "kite"),
        ["hat-straw"] = new(Soft, 0.5f, "hat", true), ["hat-wool"] = new(Soft, 0.85f, "hat", true), ["hat-tall"] = new(Soft, 0.75f, "hat", true),
        ["hat-melon"] = new(Soft, 0.7f, "hat", true), ["hat-rain"] = new(Soft, 0.6f, "hat", true), ["hat-daisies"] = new(Soft, 0.4f, "leaf-rustle", true),
        ["umbrella"] = new(Soft, 0.5f), ["drum"] = new("drum-low", 0.5f, Own), ["teapot"] = new(Wood, 0.8f, "teapot-lid", true),
        ["watering-can"] = new(Metal, 0.85f, "watering-can", true), ["apple"] = new(Soft, 0.75f), ["pear"] = new(Soft, 0.95f), ["carrot"] = new(Soft, 0.9f),
        ["berry"] = new(Soft, 0.6f), ["cookie"] = new(Wood, 0.45f, "cookie-tin", true), ["fish-bun"] = new(Soft, 0.4f), ["sandwich"] = new(Soft, 0.6f),
        ["cake-slice"] = new(Soft, 0.6f), ["toy-boat"] = new(Wood, 0.7f, "boat-horn"), ["pinwheel"] = new(Wood, 0.5f, "pinwheel"),
        ["juice-apple"] = new(Metal, 0.5f), ["juice-pear"] = new(Metal, 0.5f), ["juice-carrot"] = new(Metal, 0.5f), ["juice-berry"] = new(Metal, 0.5f),
        ["juice-half"] = new(Metal, 0.5f), ["glass-empty"] = new(Metal, 0.5f), [Egg] = new(Soft, 0.2f),
        ["poop-brown"] = new(Soft, 0.4f, "squish"), ["poop-berry"] = new(Soft, 0.4f, "squish"), ["poop-carrot"] = new(Soft, 0.4f, "squish"),
    };

    /// <summary>Parts that are drawn around a joint but stand firm.</summary>
    static readonly HashSet<string> s_Firm = ["umbrella-stick", "umbrella-canopy", "cake-slice-berry"];

    readonly ToyGestures m_Gestures = new(bench, stage, sounds);

    protected override Piece Make(string kind)
    {
        ArtSheet life = Bench.Drawing("meadow-life");
        // By day the lantern is out.
        ArtPart drawing = kind is Lantern or Egg ? life[$"{kind}-0"] : (life.Contains(kind) ? life : Bench.Drawing("toys"))[kind];
        if (!s_Kinds.TryGetValue(Dislikes.FoodOf(kind), out Kind made))
            throw new BadDataException($"the toy '{kind}' has no line in {nameof(Toys)}.{nameof(s_Kinds)}, which says what it is made of");
        (string sound, float hang, string? voice, bool rattles) = made;
        Bounds shape = kind == Egg ? Standing(drawing) : Shapes.Around(drawing.Shown.Where(static part => !IsShadow(part)));
        SceneObject toy = Begin(kind, hang, s_Bounciness[sound]);
        (SceneObject body, SceneObject shadow) = AddBody(toy, hang, shape.Max.Y);
        string front = $"{kind}-front";
        foreach (ArtPart part in drawing.Shown)
        {
            if (IsShadow(part))
                Bench.Place(part, shadow);
            // Of the egg's looks one is seen at a time.
            else if (kind != Egg && (!Stacks.IsOpen(kind) || part.Name != front))
                AddPart(part, Bench.Place(part, body));
        }
        if (kind == Lantern)
            Kindle(body);
        if (kind == Egg)
            Hatch(body, shape);
        // On a seat it stands.
        Author.Add<ButtAnchor>(toy.Part("foot"));
        Piece piece = Finish(toy, shape, hang, sound);
        Socket? top = Stacks.AddTop(piece, hang);
        if (Stacks.IsOpen(kind))
            AddFront(piece, body, drawing[front]);
        Meals.MakeEdible(piece);
        AddVoice(toy, voice, rattles);
        m_Gestures.AddTo(piece, body, top);
        return piece;
    }

    /// <summary>Adds the front of an open toy. It hides what is in there, and a finger can take the toy by it, whoever is inside.</summary>
    void AddFront(Piece piece, SceneObject body, ArtPart part)
    {
        SceneObject front = Stacks.AddFront(piece, body);
        Bench.Place(part, front);
        Bounds shape = part.ToSingleMesh()!.Bounds;
        Stage.AddHandle(front, shape.Center.AsVector2(), shape.Extents.AsVector2(), piece.Find<Grabbable>());
    }

    /// <summary>Gives a toy its voice, and lets a finger knock it, so that whatever is loose on it swings.</summary>
    void AddVoice(SceneObject toy, string? voice, bool rattles)
    {
        PushOnTouch push = toy.Find<PushOnTouch>()!;
        (push.Target, push.Force) = (Author.Add<Jolt>(toy), new(0.3f, -1));
        if (voice is null)
            return;
        push.Audio = voice == Own || rattles ? null : Sounds.Takes(voice);
        if (!rattles)
            return;
        AudioOnJolt rattle = Author.Add<AudioOnJolt>(toy);
        rattle.Audio = Sounds.Takes(voice);
        rattle.SilentJolt = 0.12f;
        rattle.LoudJolt = 0.5f;
    }

    /// <summary>The shape of the egg when it stands on the ground: it is drawn around its middle.</summary>
    static Bounds Standing(ArtPart drawing)
    {
        Vector3 extents = drawing.ToSingleMesh()!.Bounds.Extents * EggSize;
        return new(new(0, extents.Y, 0), extents);
    }

    /// <summary>Lets taps hatch the egg: one cracks it, the next one brings out the chick, and then that hides again.</summary>
    void Hatch(SceneObject body, in Bounds shape)
    {
        SceneObject looks = Author.Object("looks", body);
        foreach (ArtPart frame in Bench.Drawing("meadow-life").Frames(Egg))
            Bench.PlaceWhole(frame, looks).Transform.LocalPosition = default;
        (looks.Transform.LocalPosition, looks.Transform.LocalScale) = (new(0, shape.Extents.Y, 0), new(EggSize, EggSize, 1));
        ToggleOnTap tap = Author.Add<ToggleOnTap>(looks);
        (tap.Toggle, tap.Audio) = (Author.Add<Toggle>(looks), [Sounds.Takes("pop"), Sounds.Takes("ice-crack"), Sounds.Takes("voice-bird-hello")]);
    }

    /// <summary>Lets the lantern burn at night: the same one, lit, lies over it then.</summary>
    void Kindle(SceneObject body)
    {
        SceneObject lit = Daylight.AddNight("light", body);
        foreach (ArtPart part in Bench.Drawing("meadow-life")["lantern-1"].Parts)
        {
            if (!IsShadow(part) && part.Name != "lantern-1-handle")
                AddPart(part, Bench.Place(part, lit));
        }
    }

    /// <summary>Lets a part of a toy move: what has a joint of its own dangles from it, flames flicker, and the pinwheel goes round.</summary>
    static void AddPart(ArtPart part, SceneObject placed)
    {
        Bounds bounds = part.ToSingleMesh()!.Bounds;
        Vector2 tip = bounds.Center.AsVector2();
        if (part.Name == "hat-daisies-back")
            Author.Add<BehindWearer>(placed);
        if (part.Name.Contains("-flame"))
        {
            Daylight.LetShine(placed);
            Springs.Flicker(placed, bounds.Max.Y, 0.8f + 0.3f * bounds.Max.Y, 0.06f);
        }
        else if (part.Name == "pinwheel-wheel")
            Springs.Turn(placed, new(0, bounds.Max.Y), 6);
        else if (part.Name == "ball-body")
        {
            Author.Add<Rotatable>(placed).LocalEndPoint = new(0, bounds.Max.Y);
            Author.Add<Rolling>(placed);
            // It is round while it flies, and only what hits it presses it flat.
            placed.Parent!.Find<StretchingMotionReactor>()!.SmallestPush = 0.03f;
        }
        else if (part.Position != Vector2.Zero && tip.Length() > 0.1f && !s_Firm.Contains(part.Name))
            Springs.Swing(placed, tip, 0.6f, 12);
    }
}

using DezoPlayset.Core;
using DezoPlayset.Pieces;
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

    /// <summary>As it is drawn it would get lost in the hay.</summary>
    const float EggSize = 1.5f;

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
        ["juice-half"] = (Metal, 0.5f), ["glass-empty"] = (Metal, 0.5f), ["hat-daisies"] = (Soft, 0.2f), [Egg] = (Soft, 0.2f),
        ["poop-brown"] = (Soft, 0.4f), ["poop-berry"] = (Soft, 0.4f), ["poop-carrot"] = (Soft, 0.4f),
    };

    /// <summary>Parts that are drawn around a joint but stand firm.</summary>
    static readonly HashSet<string> s_Firm = ["umbrella-stick", "umbrella-canopy", "cake-slice-berry"];

    protected override Piece Make(string kind)
    {
        ArtSheet toys = Bench.Drawing("toys");
        // By day the lantern is out.
        ArtPart drawing = kind is Lantern or Egg ? Bench.Drawing("meadow-life")[$"{kind}-0"] : (toys.Contains(kind) ? toys : Bench.Drawing("meadow-life"))[kind];
        (string sound, float hang) = s_Kinds[Dislikes.FoodOf(kind)];
        Bounds shape = kind == Egg ? Standing(drawing) : Shapes.Around(drawing.Parts.Where(static part => !IsShadow(part)));
        SceneObject toy = Begin(kind, hang, s_Bounciness[sound]);
        (SceneObject body, SceneObject shadow) = AddBody(toy, hang, shape.Max.Y);
        foreach (ArtPart part in drawing.Parts)
        {
            if (IsShadow(part))
                Bench.Place(part, shadow);
            else
                AddPart(part, Bench.Place(part, body));
        }
        if (kind == Lantern)
            Kindle(body);
        if (kind == Egg)
            Hatch(body, shape);
        // On a seat it stands.
        Author.Add<ButtAnchor>(toy.FindChild("foot")!);
        Piece piece = Finish(toy, shape, hang, sound);
        Stacks.AddTop(piece, hang);
        Meals.MakeEdible(piece);
        piece.IsTrashable = true;
        return piece;
    }

    /// <summary>The egg is drawn around its middle.</summary>
    static Bounds Standing(ArtPart drawing)
    {
        Vector3 extents = drawing.ToSingleMesh()!.Bounds.Extents * EggSize;
        return new(new(0, extents.Y, 0), extents);
    }

    /// <summary>A tap cracks it, the next one brings out the chick, and then it hides again.</summary>
    void Hatch(SceneObject body, in Bounds shape)
    {
        SceneObject looks = Author.Object("looks", body);
        foreach (ArtPart frame in Bench.Drawing("meadow-life").Frames(Egg))
            Bench.PlaceWhole(frame, looks).Transform.LocalPosition = default;
        (looks.Transform.LocalPosition, looks.Transform.LocalScale) = (new(0, shape.Extents.Y, 0), new(EggSize, EggSize, 1));
        ToggleOnTap tap = Author.Add<ToggleOnTap>(looks);
        (tap.Toggle, tap.Audio) = (Author.Add<Toggle>(looks), [Sounds.Takes("pop"), Sounds.Takes("ice-crack"), Sounds.Takes("voice-bird-hello")]);
    }

    /// <summary>The same lantern, burning, lies over it at night.</summary>
    void Kindle(SceneObject body)
    {
        SceneObject lit = Daylight.AddNight("light", body);
        foreach (ArtPart part in Bench.Drawing("meadow-life")["lantern-1"].Parts)
        {
            if (!IsShadow(part) && part.Name != "lantern-1-handle")
                AddPart(part, Bench.Place(part, lit));
        }
    }

    /// <summary>What has a joint of its own dangles from it, flames flicker, and the pinwheel goes round.</summary>
    static void AddPart(ArtPart part, SceneObject placed)
    {
        Bounds bounds = part.ToSingleMesh()!.Bounds;
        Vector2 tip = bounds.Center.AsVector2();
        if (part.Name.Contains("-flame"))
            Daylight.LetShine(placed);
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
}

using Content.App;
using Content.Crew;
using DezoCore.Depth;
using DezoCrew.Pieces;
using DezoCrew.Playset;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Time;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>
/// What friends, their hats and their wheelchairs are as pieces. Nothing is drawn here: each is a frame into which the part of that
/// name goes when a friend comes in.
/// </summary>
sealed class CrewPieces(Workbench bench, PlaysetStage stage, Sounds sounds) : Pieces(bench, stage, sounds)
{
    /// <summary>How large friends are, as a part of how they are drawn for their home. Here they are as large as the animals.</summary>
    const float Size = 0.52f;

    /// <summary>How deep a friend's head goes into whatever it wears, in scene units. A hat stands on its brim, and that is below its origin.</summary>
    const float Brim = 0.16f;

    /// <summary>How many hats stay on a head. The next one falls off.</summary>
    const int Hats = 5;

    /// <summary>The kinds of pieces that friends are, by their places at home.</summary>
    public static readonly string[] Members =
        [.. ((Type[])[typeof(CrewMember00), typeof(CrewMember01), typeof(CrewMember02), typeof(CrewMember03), typeof(CrewMember04)]).Select(static member => member.FullName!)];

    /// <summary>The classes by which the playset knows friends and what they bring along, by their parts. A friend's own place at home decides which member it becomes.</summary>
    static readonly Dictionary<string, Type> s_Kinds = new()
    {
        ["body-round"] = typeof(CrewMember00), ["body-tall"] = typeof(CrewMember00), ["body-small"] = typeof(CrewMember00),
        ["wheelchair-sun"] = typeof(WheelchairManual), ["wheelchair-star"] = typeof(WheelchairSport), ["wheelchair-motor"] = typeof(WheelchairPowered),
        ["hat-bobble"] = typeof(HatBeanie), ["hat-sun"] = typeof(HatSun), ["hat-cap"] = typeof(HatSports), ["hat-crown"] = typeof(HatCrown),
        ["hat-rain"] = typeof(HatFishing), ["hat-pot"] = typeof(HatToque), ["hat-bear"] = typeof(HatCat),
    };

    /// <summary>The hats that friends have on when they come.</summary>
    public static IEnumerable<string> Headgear => s_Kinds.Where(static kind => IsHat(kind.Key)).Select(static kind => kind.Value.FullName!);

    /// <summary>All that friends bring along.</summary>
    public static IEnumerable<string> Belongings => s_Kinds.Values.Select(static kind => kind.FullName!).Except(Members);

    readonly ArtSheet m_Parts = bench.Drawing("crew-parts");

    /// <summary>Makes a frame for each part that is a piece.</summary>
    public IEnumerable<CrewPieceFrame> MakeAll()
    {
        TellApart(s_Kinds);
        return s_Kinds.Keys.Select(part => Make(part).Find<CrewPieceFrame>()!);
    }

    /// <summary>Refuses two parts with the same class. Only bodies share one: which friend it is counts, and not how it is built.</summary>
    internal static void TellApart(Dictionary<string, Type> kinds)
    {
        foreach (IGrouping<Type, string> same in kinds.GroupBy(static kind => kind.Value, static kind => kind.Key))
        {
            if (same.Key != typeof(CrewMember00) && same.Count() > 1)
                throw new BadDataException($"'{same.Last()}' is a {same.Key.Name}, and so is '{same.First()}': a playset would take one for the other. "
                    + $"Give it a class of {nameof(CrewPieceSKU)}.cs that no other has");
        }
    }

    public static bool IsHat(string part) => part.StartsWith("hat-", StringComparison.Ordinal);

    protected override Piece Make(string part)
    {
        Piece piece = part.Split('-') switch
        {
            ["body", string build] => MakeFriend(part, build),
            ["hat", _] => MakeHat(part),
            _ => MakeWheelchair(part),
        };
        (piece.SKU, piece.Find<CrewPieceFrame>()!.PartIdentifier) = (s_Kinds[part].FullName!, part);
        return piece;
    }

    Piece MakeFriend(string part, string build)
    {
        ArtPart drawing = m_Parts[$"build-{build}"];
        float neck = Bodies.NeckOf(build), hips = drawing[$"build-{build}-torso"].Position.Y;
        Bounds head = m_Parts["head-round"].ToSingleMesh()!.Bounds;
        Bounds shape = Sized(Shapes.Around(drawing.Parts).Including(new Bounds(head.Center + new Vector3(0, neck, 0), head.Extents)));
        // It is held by the scruff. That is as high as the chin, so the whole face looks out of whatever a friend sits in.
        float hang = (neck + head.Min.Y) * Size;
        (SceneObject friend, SceneObject body) = BeginFrame(part, hang, shape, 0.12f);
        // The friend has springs of its own.
        body.Find<StretchingMotionReactor>()!.Destroy();
        Author.Add<ButtAnchor>(Below(friend, "seat", hang - hips * Size));
        Author.Add<FaceAnchor>(friend);
        Piece piece = Finish(friend, shape, hang, "land-soft");
        piece.Mass = 1.2f;
        Animals.HidePlaces(friend, hang, shape);
        Author.Add<TouchAboveSeat>(friend);

        Socket top = Stacks.AddTop(piece, body, new(0, shape.Max.Y - hang), Hats);
        // It turns with the head as soon as there is one.
        top.Find<AlignWithDock>()!.Destroy();
        top.Find<SocketSnapper>()!.Depth = Brim;
        Author.Add<RiggedSocket>(top.SceneObject);
        Bursts.GiveTo(Bench, Stage, top, "Stars");
        CrewPieceFrame frame = friend.Find<CrewPieceFrame>()!;
        (frame.Top, frame.TopSlot) = (top.Find<PartAnchor>(), Slots.Of(Slots.Hat));
        Author.Add<TimeStateSleeper>(friend);
        new Gait(friend, Sounds).AddSteps(Walk.Stride);
        Dislikes.ThrowAway(friend, Stage, Members);
        return piece;
    }

    Piece MakeHat(string part)
    {
        Bounds shape = Sized(m_Parts[part].ToSingleMesh()!.Bounds);
        shape = new(shape.Center + new Vector3(0, Brim, 0), shape.Extents);
        float hang = shape.Max.Y * 0.7f;
        (SceneObject hat, SceneObject body) = BeginFrame(part, hang, shape, 0.16f);
        hat.Find<CrewPieceFrame>()!.Look!.Transform.LocalPosition += new Vector3(0, Brim, 0);
        Author.Add<ButtAnchor>(hat.Part("foot"));
        Piece piece = Finish(hat, shape, hang, "land-soft");
        hat.Find<PushOnTouch>()!.Audio = Sounds.Takes("hat");
        Stacks.AddTop(piece, body, new(0, shape.Max.Y * 0.75f - hang), Stacks.OnToys);
        return piece;
    }

    /// <summary>Makes a wheelchair, in which anybody can sit.</summary>
    Piece MakeWheelchair(string part)
    {
        Bounds shape = Sized(m_Parts[part].ToSingleMesh()!.Bounds);
        float seat = Wheelchairs.SeatHeight * Size, hang = seat;
        (SceneObject chair, SceneObject body) = BeginFrame(part, hang, shape, 0.1f);
        Author.Add<ButtAnchor>(chair.Part("foot"));
        Piece piece = Finish(chair, shape, hang, "land-metal");
        // Whoever sits there can wear as much as anywhere.
        Socket place = Stacks.AddTop(piece, body, new(0, seat - hang), Hats + 1);
        place.Find<SocketSnapper>()!.AnchorTypeName = typeof(ButtAnchor).FullName!;
        return piece;
    }

    (SceneObject Piece, SceneObject Body) BeginFrame(string part, float hang, in Bounds shape, float bounciness)
    {
        SceneObject piece = Begin(part, hang, bounciness);
        (SceneObject body, SceneObject shadow) = AddBody(piece, hang, shape.Max.Y);
        AddShadow(shadow, shape.Size.X);
        // Parts consist of many layers, and these have to lie on some.
        Author.Add<Layer>(body.Parent!);
        Author.Add<Layer>(body);
        SceneObject look = PlaysetStage.AddLayer("look", body);
        look.Transform.LocalScale = new(Size, Size, 1);
        Author.Add<CrewPieceFrame>(piece).Look = look.Find<Layer>();
        return (piece, body);
    }

    /// <summary>Adds a shadow. All shadows are alike, so the bear's fits.</summary>
    void AddShadow(SceneObject shadow, float width)
    {
        SceneObject drawn = Bench.Place(Bench.Drawing("characters")["bear"]["bear-shadow"], shadow);
        float size = width / drawn.Find<MeshFilter>()!.SharedMesh!.Bounds.Size.X;
        (drawn.Transform.LocalPosition, drawn.Transform.LocalScale) = (default, new(size, size, 1));
    }

    static Bounds Sized(in Bounds drawn) => new(drawn.Center * Size, drawn.Extents * Size);
}

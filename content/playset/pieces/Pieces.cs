using DezoCore.Depth;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Flooring;
using DezoPlayset.Looking;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>What toys and animals have in common: they are grabbed, carried, dropped and heard.</summary>
abstract class Pieces(Workbench bench, PlaysetStage stage, Sounds sounds)
{
    /// <summary>The mass of a toy for each square unit. The animals are heavier.</summary>
    const float Density = 0.4f;

    /// <summary>How far beside a piece a finger still finds it.</summary>
    const float Margin = 0.08f;

    protected Workbench Bench => bench;
    protected PlaysetStage Stage => stage;
    protected Sounds Sounds => sounds;

    /// <summary>Stands a piece on a floor, at that x.</summary>
    public void Add(string kind, Socket home, float x) => Add(kind, home, new Vector2(x, 0));

    /// <summary>Puts a piece onto, or into, whatever is there.</summary>
    public void AddOnto(string kind, Vector2 place) => Add(kind, null, place);

    void Add(string kind, Socket? home, Vector2 place)
    {
        Stock(kind, 0);
        stage.Supply.Place(kind, home, place);
    }

    /// <summary>Lets so many more of a kind be in play at a time, for whatever hands them out.</summary>
    public void Stock(string kind, int count)
    {
        if (!stage.Supply.Has(kind))
            stage.Supply.Add(Make(kind));
        stage.Supply.Stock(kind, count);
    }

    /// <summary>Makes the piece of which all others of its kind are copies.</summary>
    protected abstract Piece Make(string name);

    /// <summary>Makes a piece that doesn't look like anything yet.</summary>
    /// <param name="hang">How high above its feet it hangs when it is carried.</param>
    /// <param name="bounciness">How much of its speed it keeps when it jumps off the ground again.</param>
    protected static SceneObject Begin(string name, float hang, float bounciness)
    {
        SceneObject piece = Author.Object(name);
        Author.Add<RigDriver>(piece);
        Author.Add<Moveable>(piece);
        Author.Add<Layer>(piece);
        Author.Add<Socketable>(piece);
        Author.Add<Alignable>(piece);
        Author.Add<Floorable>(piece);
        Author.Add<BounceOnFloor>(piece).Bounciness = bounciness;
        Author.Add<FootAnchor>(Below(piece, "foot", hang));
        Author.Add<HangAnchor>(piece);
        Author.Add<Grabbable>(piece);
        return piece;
    }

    /// <summary>
    /// Adds the body of a piece and its shadow. Carried, the body swings from where it hangs; it leans with the ground, and squashes on its
    /// feet.
    /// </summary>
    /// <param name="height">Without the shadow.</param>
    protected (SceneObject Body, SceneObject Shadow) AddBody(SceneObject piece, float hang, float height)
    {
        SceneObject shadow = Below(piece, "shadow", hang), swinging = Below(piece, "swinging", 0), body = Below(swinging, "body", hang);
        Springs.Swing(swinging, new(0, -hang), 0.9f, 14);
        Author.Add<SnapGlide>(piece).Look = swinging.Transform;
        ScaleController size = Author.Add<ScaleController>(swinging);
        (size.Response, size.Damping) = (0.1f, 0.4f);
        Author.Add<SizeGlide>(piece).Look = size;
        Posture posture = Author.Add<Posture>(piece);
        posture.Floor = stage.Floors;
        posture.Shadow = shadow.Transform;
        posture.Reach = 4;
        (posture.Body, posture.Reactor) = (body.Transform, swinging.Find<MotionReactor>());
        PushOnTouch push = Author.Add<PushOnTouch>(piece);
        // More than the spring takes: its limit decides how far the piece squashes.
        push.Target = Springs.Squash(body, height);
        push.Force = new(0, -1);
        push.Audio = sounds.Takes("grab");
        return (body, shadow);
    }

    /// <param name="shape">Seen from the feet.</param>
    protected Piece Finish(SceneObject piece, in Bounds shape, float hang, string landSound)
    {
        Author.Add<GrabbedPanTarget>(piece);
        Daylight.Darken(piece, "#B9B4D6");
        stage.AddHandle<PieceTouchArea>(piece, new(shape.Center.X, shape.Center.Y - hang), shape.Extents.AsVector2() + new Vector2(Margin));
        Author.Add<RecoilOnAttach>(piece);
        // Who looks at something can't laugh about it, so hats are left out.
        if (!piece.Name.StartsWith("hat-", StringComparison.Ordinal))
            Author.Add<GrabbedLookTarget>(Below(piece, "middle", hang - shape.Center.Y)).Grabbable = piece.Find<Grabbable>();

        PieceAudio audio = Author.Add<PieceAudio>(piece);
        (audio.ReleaseAudio, audio.LandAudio) = (sounds.Takes("let-go"), sounds.Takes(landSound));
        (audio.SilentSpeed, audio.LoudSpeed) = (0.03f, 0.3f);

        Bursts.OnLanding(bench, stage, piece, hang, landSound);

        Piece made = Author.Add<Piece>(piece);
        (made.SKU, made.Mass) = (piece.Name, Density * shape.Size.X * shape.Size.Y);
        return made;
    }

    protected static bool IsShadow(ArtPart part) => part.Name.EndsWith("-shadow", StringComparison.Ordinal);

    protected static SceneObject Below(SceneObject at, string name, float depth)
    {
        SceneObject made = Author.Object(name, at);
        made.Transform.LocalPosition = new(0, -depth, 0);
        return made;
    }
}

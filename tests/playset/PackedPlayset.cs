using DezoCrew;
using DezoCrew.Storage;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Common;
using DezoPlayset.Time;
using DezoPlayset.Utils;
using DezoTouch;

namespace Tests.Playset;

/// <summary>A playset as it is packed, and a child's fingers on it.</summary>
public abstract class PackedPlayset : TestSession
{
    /// <param name="graphics">For those who look at it.</param>
    /// <param name="friends">Those whom the child has made before.</param>
    protected PackedPlayset(string title = "meadow", string scene = "content/meadow/Meadow.scene", GraphicsDevice? graphics = null, params ReadOnlySpan<CrewCharacterDefinition> friends)
        : base(graphics)
    {
        for (int i = 0; i < friends.Length; i++)
            CrewCharacterStorage.Save(new(i, friends[i]), null);
        foreach (string bundle in (string[])["app", title, $"{title}-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(AppContext.BaseDirectory, "content", bundle)));
        Scene.Load(scene);
        Until("the pieces are there", () => Scene.FindAnywhere<Piece>() is not null);
        Until("everybody has come", static () => Scene.FindAnywhere<PlaysetSceneController>() is not { IsReady: false });
        // They are put in their places, and then notice where they are.
        Tick(2);
        Pieces = Scene.FindAllAnywhere<Piece>().GroupBy(static piece => piece.SKU).SelectMany(static kind => kind.Index())
            .ToDictionary(static piece => piece.Index == 0 ? piece.Item.SKU : $"{piece.Item.SKU} {piece.Index + 1}", static piece => piece.Item);
        Projector = Scene.FindAnywhere<ParallaxProjector>()!;
    }

    /// <summary>All pieces that are there when the playset begins, by their kinds. Of several of a kind, the second is called "apple 2".</summary>
    protected Dictionary<string, Piece> Pieces { get; }
    protected ParallaxProjector Projector { get; }

    /// <summary>Where the middle of what is seen lies, from left to right.</summary>
    protected float View => Projector.ParallaxPosition.X;
    protected static float HalfWidth => Camera.Main!.OrthographicSize * Camera.Main.Aspect;

    protected Vector2 At(string piece) => Pieces[piece].Moveable!.Position;

    protected static void Finger(int finger, FingerPhase phase, Vector2 place) =>
        Input.Post(new FingerInput(finger, phase, Camera.Main!.SceneToScreen(place.AsVector3()).AsVector2()));

    /// <summary>Takes hold of something, carries it along a way, a part of it in so many frames, and lets go.</summary>
    protected void Carry(int finger, int frames, params ReadOnlySpan<Vector2> way)
    {
        Finger(finger, FingerPhase.Began, way[0]);
        Tick();
        for (int part = 1; part < way.Length; part++)
        {
            for (int i = 1; i <= frames; i++)
            {
                Finger(finger, FingerPhase.Moved, Vector2.Lerp(way[part - 1], way[part], (float)i / frames));
                Tick();
            }
        }
        Finger(finger, FingerPhase.Ended, way[^1]);
        Tick();
    }

    /// <summary>Where a finger takes a door, by the drawing of its leaf.</summary>
    protected static SceneObject HandleOf(string door) => Scene.FindAllAnywhere<SlidingPanel>().Single(panel => panel.SceneObject.Parent!.Name == door).SceneObject;

    /// <summary>The name of the place that holds a piece. What was swallowed is in "stock", from where it comes back.</summary>
    protected static string HomeOf(Piece piece) => piece.Socketable!.Socket?.Name ?? (PiecePool.IsReady(piece) ? "stock" : "nowhere");

    protected void Rest(float limit = 10) => Until("everything lies still", () => Projector.Find<DezoPlayset.Core.Moveable>()!.Velocity.Length() < 0.0001f && Pieces.Values.All(IsStill), limit);

    /// <summary>
    /// Puts toys where a test needs them, in scene units from the left edge, since they change their places now and then. Whatever else
    /// stands there makes room.
    /// </summary>
    protected void Arrange(params ReadOnlySpan<(string Piece, float X)> places)
    {
        HashSet<Piece> placed = [];
        foreach ((string piece, float x) in places)
        {
            if (HomeOf(Pieces[piece]) != "path")
                SocketManager.Instance!.AirSocket!.Attach(Pieces[piece]);
            Pieces[piece].Moveable!.Position += new Vector2(x - 19.2f - View - At(piece).X, 0);
            placed.Add(Pieces[piece]);
        }
        foreach (Piece other in Pieces.Values.Where(other => HomeOf(other) == "path" && !placed.Contains(other)))
        {
            if (placed.Any(piece => AreTooClose(piece.Find<TouchArea>()!.Bounds, other.Find<TouchArea>()!.Bounds)))
                other.Moveable!.Position += new Vector2(HalfWidth * 2, 0);
        }
        Rest();
    }

    /// <summary>Some place of one is one of the other, too, so that a finger there would take either.</summary>
    static bool AreTooClose(in Bounds one, in Bounds other) => Math.Abs(one.Center.X - other.Center.X) < one.Extents.X + other.Extents.X;

    static bool IsStill(Piece piece) => PiecePool.IsReady(piece) || HomeOf(piece) is not ("air" or "hand" or "nowhere") && piece.Moveable!.Velocity.Length() < 0.001f;

    /// <summary>What is drawn before the face, or that far to the right of its middle.</summary>
    protected static string? FindCover(Piece piece, Func<MeshRenderer, bool> counts, float aside = 0)
    {
        Vector2 face = FaceUtil.GetFace(piece) + new Vector2(aside, 0);
        // Whatever floats or stands on springs carries it up and down a little.
        if (face.Y > Camera.Main!.BoundsAtZ(0).Max.Y + 0.15f)
            return "the edge of the picture";
        // Sails pass by, and so do fireflies.
        return Scene.FindAllAnywhere<MeshRenderer>().FirstOrDefault(drawn => drawn.IsVisible && drawn.Transform.Position.Z < piece.Transform.Position.Z - 0.0001f && counts(drawn)
            && !drawn.Name.EndsWith("-shadow", StringComparison.Ordinal) && drawn.FindAbove<Spinner>() is null && drawn.FindAbove<TimeStateFader>() is null && Covers(drawn, face))?.Name;
    }

    protected static bool Covers(MeshRenderer drawn, Vector2 point)
    {
        if (!drawn.Bounds.Contains(point.AsVector3() with { Z = drawn.Bounds.Center.Z }) || drawn.Find<MeshFilter>()?.SharedMesh is not { } mesh)
            return false;
        Vector2 at = drawn.Transform.ToLocalPoint(point.AsVector3()).AsVector2();
        ReadOnlySpan<Vector3> corners = mesh.Vertices;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            int first = mesh.Indices[i];
            Vector2 a = corners[first].AsVector2(), b = corners[mesh.Indices[i + 1]].AsVector2(), c = corners[mesh.Indices[i + 2]].AsVector2();
            float ab = FloorSegment.Cross(b - a, at - a), bc = FloorSegment.Cross(c - b, at - b), ca = FloorSegment.Cross(a - c, at - c);
            if ((ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0) && (mesh.Colors.Length == 0 || mesh.Colors[first].A > 200))
                return true;
        }
        return false;
    }
}

using Content.App;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;

namespace Content.Playset;

/// <summary>Lets things stand on things, and whoever carries one carry all.</summary>
static class Stacks
{
    /// <summary>How many stand on a toy, one on the other: somebody in a wheelchair with all the hats that a head takes.</summary>
    public const int OnToys = 7;

    /// <summary>How high above its feet a toy carries others. On what isn't listed nothing stands.</summary>
    static readonly Dictionary<string, float> s_Tops = new()
    {
        ["crate"] = 0.9f, ["barrel"] = 1.2f, ["cushion"] = 0.52f, ["ball"] = 0.82f, ["bucket"] = 0.76f, ["hat-straw"] = 0.4f, ["hat-wool"] = 0.55f, ["hat-daisies"] = 0.3f,
        ["hat-tall"] = 0.62f, ["drum"] = 0.65f, ["teapot"] = 0.72f, ["watering-can"] = 0.72f, ["apple"] = 0.64f, ["pear"] = 0.84f, ["berry"] = 0.5f,
        ["cookie"] = 0.7f, ["fish-bun"] = 0.63f, ["sandwich"] = 0.62f, ["cake-slice"] = 0.74f, ["toy-boat"] = 0.6f,
        ["hat-melon"] = 0.5f, ["hat-rain"] = 0.5f, ["lantern"] = 0.9f,
    };

    /// <summary>The toys into which others can climb: how deep whoever can sit goes in, in scene units, and how small they become there, as a part of their own size.</summary>
    static readonly Dictionary<string, (float Depth, float Size)> s_Open = new() { ["crate"] = (0.8f, 0.8f), ["barrel"] = (0.95f, 0.66f) };

    /// <summary>Whether a toy of that kind has room in it for somebody.</summary>
    public static bool IsOpen(string kind) => s_Open.ContainsKey(kind);

    /// <summary>Lets others stand on a toy as <see cref="Toys"/> makes them; null for one on which nobody can.</summary>
    /// <param name="hang">How high above its feet it hangs when it is carried.</param>
    public static Socket? AddTop(Piece toy, float hang)
    {
        if (!s_Tops.TryGetValue(toy.SKU, out float top))
            return null;
        Socket socket = AddTop(toy, toy.SceneObject.Part("swinging/body"), new(0, top - hang), OnToys);
        if (s_Open.TryGetValue(toy.SKU, out (float Depth, float Size) inside))
        {
            HollowTop hollow = Author.Add<HollowTop>(socket.SceneObject);
            (hollow.Depth, hollow.Size) = inside;
            Author.Add<LockAttachedLegs>(socket.SceneObject).HideLegsToo = true;
        }
        return socket;
    }

    /// <summary>Adds a layer for the front of an open toy, which hides whatever is in there and moves with the body.</summary>
    public static SceneObject AddFront(Piece toy, SceneObject body)
    {
        SceneObject front = PlaysetStage.AddLayer("front", toy.SceneObject);
        front.Transform.Position = body.Transform.Position with { Z = front.Transform.Position.Z };
        PartDock dock = body.Find<PartDock>()!;
        Author.Add<Moveable>(front);
        Author.Add<PartAnchor>(front).Dock = dock;
        Author.Add<AlignWithDock>(front).Dock = dock;
        Author.Add<ScaleWithDock>(front).Dock = dock;
        return front;
    }

    /// <summary>Lets others stand on a part of a piece, and sway with it.</summary>
    /// <param name="place">Seen from the piece.</param>
    /// <param name="size">How many, one on the other.</param>
    public static Socket AddTop(Piece piece, SceneObject part, Vector2 place, int size)
    {
        SceneObject top = PlaysetStage.AddLayer("top", piece.SceneObject);
        top.Transform.LocalPosition = new(place, top.Transform.LocalPosition.Z);
        Socket socket = AddPlace(top);
        Author.Add<DetachOnGrab>(top);
        PruneStackSize pruner = Author.Add<PruneStackSize>(top);
        (pruner.MaxSize, pruner.TippingSpeed) = (size, 0.05f);

        PartDock dock = part.Find<PartDock>() ?? Author.Add<PartDock>(part);
        PartDriver driver = part.Find<PartDriver>() ?? Author.Add<PartDriver>(part);
        // Once whatever carries the part has swung.
        (driver.Dock, driver.DriverPriority) = (dock, -1);
        Author.Add<Moveable>(top);
        Author.Add<PartAnchor>(top).Dock = dock;
        Author.Add<AlignWithDock>(top).Dock = dock;
        return socket;
    }

    /// <summary>Makes the object a place onto which whatever is let go nearby snaps with its feet, and whatever comes down there from higher up.</summary>
    public static Socket AddPlace(SceneObject place)
    {
        Socket socket = Author.Add<Socket>(place);
        Author.Add<SocketSnapper>(place).AnchorTypeName = typeof(FootAnchor).FullName!;
        Author.Add<SocketProximityPoint>(place);
        Author.Add<CatchFromAbove>(place);
        return socket;
    }

    /// <summary>Makes the object a place for whoever can sit.</summary>
    public static Socket AddSeat(SceneObject place)
    {
        Socket socket = AddPlace(place);
        place.Find<SocketSnapper>()!.AnchorTypeName = typeof(ButtAnchor).FullName!;
        return socket;
    }

    /// <summary>Adds room for one, who stays there until a finger takes them out.</summary>
    /// <param name="place">Seen from the object.</param>
    /// <param name="size">How large whoever goes in is there, as a part of their own size.</param>
    /// <param name="rim">How high above it a face has to be to be seen, for whoever goes in.</param>
    public static Socket AddPlace(SceneObject on, string name, Vector2 place, float size = 1, float rim = 0) =>
        Hold(AddPlace(PlaysetStage.AddLayer(name, on, place)), size, rim);

    public static Socket AddSeat(SceneObject on, string name, Vector2 place, float size = 1, float rim = 0) =>
        Hold(AddSeat(PlaysetStage.AddLayer(name, on, place)), size, rim);

    static Socket Hold(Socket socket, float size, float rim)
    {
        socket.Scale = size;
        socket.Find<SocketSnapper>()!.Rim = rim;
        Author.Add<DetachOnGrab>(socket.SceneObject);
        // Whoever covers a small opening means it, wherever their feet are.
        if (size < 0.8f)
        {
            // Below a roof.
            socket.Find<CatchFromAbove>()!.Destroy();
            CatchInFront opening = Author.Add<CatchInFront>(socket.SceneObject);
            opening.AcceptorPriority = (int)AcceptorOrder.SmallOpening;
            opening.Center = new(0, size);
            opening.Extents = Vector2.Max(new(size, 1.2f * size), new(0.65f));
        }
        return socket;
    }
}

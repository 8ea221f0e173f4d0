using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;

namespace DezoPlayset.Scene.Restoring;

/// <summary>Restores a place of the playset, with the pieces that are there and all that stands on them. It remembers kinds, and gets new pieces of them.</summary>
public sealed partial class RestorableRootSocket : Component, IRestorableSceneObject
{
    static readonly PerSession<Func<IPiece, bool>?> s_GlobalExcludeFromSaveCheck = new();

    /// <summary>Asked for each piece whether it comes back in another way and needn't be saved; one that says yes is enough.</summary>
    public static Func<IPiece, bool>? GlobalExcludeFromSaveCheck
    {
        get => s_GlobalExcludeFromSaveCheck.Value;
        set => s_GlobalExcludeFromSaveCheck.Value = value;
    }

    [SceneData] public int Identifier { get; set; }
    [SceneData, FindBelow] public partial Socket? Socket { get; set; }

    public object SaveState()
    {
        List<PieceData> contents = [];
        foreach (ISocketable content in Socket?.GetContents() ?? [])
        {
            IPiece? root = content as IPiece;
            while (root is not null && IsExcludedFromSave(root))
                root = PieceUtil.GetChild(root);
            if (root is not null)
                contents.Add(new(root.SKU, LocalPositionOf(content), SaveNested(root)));
        }
        return new RestoreData(contents);
    }

    public void RestoreState(object? savedState)
    {
        if (savedState is not RestoreData data || Socket is not { } socket)
            return;
        foreach (PieceData saved in data.Contents)
        {
            // Who brings something along, such as a hat, carries the rest on that.
            if (Attach(saved, socket) is not { } piece || StackUtil.GetTopSocket(piece) is not { } top)
                continue;
            foreach (PieceData nested in saved.NestedContents)
                Attach(nested, top);
        }
    }

    static IPiece? Attach(PieceData saved, Socket socket) =>
        PieceAttacherUtil.Attach(new PieceSocketMapping(saved.SKU, socket.Transform.ToScenePoint(saved.LocalPosition.AsVector3()).AsVector2(), socket));

    /// <summary>Lists the pieces that stand on another one, from the bottom to the top.</summary>
    static List<PieceData> SaveNested(IPiece root)
    {
        List<PieceData> nested = [];
        StackUtil.ForEachPiece(PieceUtil.GetChild(root), piece =>
        {
            if (!IsExcludedFromSave(piece))
                nested.Add(new(piece.SKU, LocalPositionOf(piece), []));
        });
        return nested;
    }

    static Vector2 LocalPositionOf(ISocketable piece) => MoveableUtil.GetMoveable(piece)?.LocalPosition ?? default;

    static bool IsExcludedFromSave(IPiece piece)
    {
        foreach (Func<IPiece, bool> isExcluded in Delegate.EnumerateInvocationList(GlobalExcludeFromSaveCheck))
        {
            if (isExcluded(piece))
                return true;
        }
        return false;
    }

    sealed record RestoreData(List<PieceData> Contents);

    /// <param name="LocalPosition">Seen from the socket.</param>
    readonly record struct PieceData(string SKU, Vector2 LocalPosition, List<PieceData> NestedContents);

    sealed record PieceSocketMapping(string SKU, Vector2 Position, Socket? Socket) : IPieceSocketMapping
    {
        public string SKU { get; set; } = SKU;
    }
}

using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Scene.Restoring;

/// <summary>A part of a playset that is found as it was left when a child comes back.</summary>
public interface IRestorableSceneObject
{
    /// <summary>Which part of its scene it is: no two have the same.</summary>
    int Identifier { get; set; }

    /// <summary>How it is now, in values only: its scene will be gone when they are needed.</summary>
    object SaveState();

    /// <summary>Puts it back as it was saved. What another kind of object has saved changes nothing.</summary>
    void RestoreState(object? savedState);
}

/// <summary>
/// Takes down how a playset is when the child leaves it, and puts all back when it comes again. There is one such record as long
/// as the game runs, and none beyond: the next playset that is left takes its place.
/// </summary>
public sealed partial class PlaysetSceneRestorer : Component
{
    static readonly PerSession<RestorableSceneData?> s_SceneData = new();

    /// <summary>Knows which places are hidden. While the pieces come back, they go there as well.</summary>
    [SceneData] public partial SocketBlockerMap? SocketBlockerMap { get; set; }

    /// <summary>Whether there is a record of this scene. One of another scene stays where it is.</summary>
    public bool HasStateToRestore => s_SceneData.Value is { } data && data.Scene == SceneObject.Scene?.Path;

    public static void ClearState() => s_SceneData.Value = null;

    public void SaveState()
    {
        IRestorableSceneObject[] objects = FindSceneObjects();
        LetGo(objects);
        List<RestorableObjectData> saved = [];
        foreach (IRestorableSceneObject from in objects)
            Log.Guard(() => saved.Add(new(from.Identifier, from.SaveState())), from);
        s_SceneData.Value = new(SceneObject.Scene?.Path, saved);
    }

    public void RestoreState()
    {
        if (!HasStateToRestore)
            return;
        List<RestorableObjectData> saved = s_SceneData.Value!.ObjectData;
        ClearState();
        SocketBlockerMap?.IsDisabled = true;
        Dictionary<int, IRestorableSceneObject> objects = [];
        foreach (IRestorableSceneObject found in FindSceneObjects())
        {
            if (!objects.TryAdd(found.Identifier, found))
                Log.Warning($"Several objects of the playset have the identifier {found.Identifier}; only the first of them is restored.", found);
        }
        foreach (RestorableObjectData data in saved)
        {
            if (objects.Remove(data.Identifier, out IRestorableSceneObject? to))
                Log.Guard(() => to.RestoreState(data.Data), to);
        }
        SocketBlockerMap?.IsDisabled = false;
    }

    /// <summary>Finds all parts that can be restored, also those that are switched off, such as the inside of a closed box.</summary>
    IRestorableSceneObject[] FindSceneObjects() => Transform.Root.SceneObject.FindAllBelow<IRestorableSceneObject>(includeInactive: true);

    /// <summary>Lets every piece fall that is in no place that is saved, so that it isn't lost: one in a hand, on its way down the slide or about to be eaten.</summary>
    void LetGo(IRestorableSceneObject[] objects)
    {
        IPiece[] pieces = Transform.Root.SceneObject.FindAllBelow<IPiece>();
        foreach (IPiece piece in pieces)
        {
            if (GrabbableUtil.GetGrabbable(piece) is { Touch: { } touch } held)
                held.Release(touch);
        }
        HashSet<IPiece> kept = [];
        foreach (RestorableRootSocket place in objects.OfType<RestorableRootSocket>())
        {
            foreach (ISocketable content in place.Socket?.GetContents() ?? [])
                StackUtil.ForEachPiece(content as IPiece, piece => kept.Add(piece));
        }
        foreach (IPiece piece in pieces)
        {
            if (kept.Contains(piece) || SocketManager.Instance?.AirSocket is not { } air)
                continue;
            air.Attach(piece);
            // Whatever stands on it falls with it.
            StackUtil.ForEachPiece(piece, carried => kept.Add(carried));
        }
    }

    readonly record struct RestorableObjectData(int Identifier, object Data);

    sealed record RestorableSceneData(string? Scene, List<RestorableObjectData> ObjectData);
}

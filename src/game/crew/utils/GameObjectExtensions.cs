namespace DezoCrew.Utils;

public static class GameObjectExtensions
{
    public static T? GetOrAddComponent<T>(this SceneObject? thing) where T : Component, new() => thing.OrNull() is { } there ? there.Find<T>() ?? there.Add<T>() : null;

    /// <summary>Finds a component on the object or below it; a new one comes to the object itself.</summary>
    public static T? GetOrAddComponentInChildren<T>(this SceneObject? thing, bool includeInactive) where T : Component, new() =>
        thing.OrNull() is { } there ? there.FindBelow<T>(includeInactive) ?? there.Add<T>() : null;

    /// <summary>Decides which cameras show the object and all below it.</summary>
    public static void SetLayer(this SceneObject? root, int layer)
    {
        if (!root.Exists())
            return;
        root.Layer = layer;
        foreach (Transform child in root.Transform.Children)
            SetLayer(child.SceneObject, layer);
    }
}

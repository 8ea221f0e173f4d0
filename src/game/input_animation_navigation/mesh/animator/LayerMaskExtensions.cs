namespace DezoMesh.Internal;

/// <summary>Masks with a bit for each layer. Layer 31 is in none: its bit is the sign.</summary>
public static class LayerMaskExtensions
{
    public static bool Contains(int mask, Component? component) => component.Exists() && Contains(mask, component.SceneObject);
    public static bool Contains(int mask, SceneObject? sceneObject) => sceneObject.Exists() && Contains(mask, sceneObject.Layer);
    public static bool Contains(int mask, int layer) => (mask & 1 << layer) > 0;
}

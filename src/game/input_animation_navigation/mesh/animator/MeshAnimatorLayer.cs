using System.Globalization;
using System.Text.RegularExpressions;

namespace DezoMesh;

/// <summary>Shows one layer of an animation. Its object is a child of the animator's, and named after its number: L0000.</summary>
public abstract partial class AbstractMeshAnimatorLayer : Component
{
    public abstract bool IsVisible { get; }
    public abstract Bounds Bounds { get; }

    /// <summary>Shows a mesh; none shows nothing.</summary>
    public abstract void ApplyMesh(Mesh? mesh);

    public static string? IndexToName(int index) => index < 0 ? null : string.Create(CultureInfo.InvariantCulture, $"L{index:0000}");

    /// <summary>The number of the layer whose object has that name; -1 for any other name.</summary>
    public static int NameToIndex(string name) => LayerName.IsMatch(name) ? int.Parse(name.AsSpan(1), CultureInfo.InvariantCulture) : -1;

    [GeneratedRegex(@"^L[0-9]{4}\z")]
    private static partial Regex LayerName { get; }
}

/// <summary>Shows a layer in the scene.</summary>
public sealed partial class MeshAnimatorLayer : AbstractMeshAnimatorLayer
{
    static readonly PerSession<Material> s_UsualMaterial = new(static () => new(Shaders.VertexColor, "Vertex Color"));

    [Find] partial MeshFilter? Filter { get; }
    [Find] partial MeshRenderer? Renderer { get; }

    /// <summary>The material that shows the colours of the mesh, wherever nobody has chosen another.</summary>
    public static Material UsualMaterial => s_UsualMaterial.Value;

    public override bool IsVisible => Renderer?.IsVisible ?? false;
    public override Bounds Bounds => Renderer?.Bounds ?? default;

    public override void ApplyMesh(Mesh? mesh) => Filter?.SharedMesh = mesh;

    /// <summary>Makes the object for a layer. Without a material, it takes the usual one.</summary>
    public static MeshAnimatorLayer CreateLayer(Transform parent, int layerIndex, Material? material)
    {
        SceneObject home = new(IndexToName(layerIndex)!, parent.SceneObject);
        home.Add<MeshFilter>();
        home.Add<MeshRenderer>().SharedMaterial = material ?? UsualMaterial;
        return home.Add<MeshAnimatorLayer>();
    }
}

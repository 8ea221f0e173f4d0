using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>What the card gets of a vertex: sixteen bytes, which the processor writes in one go.</summary>
[StructLayout(LayoutKind.Sequential)]
struct CardVertex
{
    public Vector3 Position;
    public Color32 Color;
}

/// <summary>
/// Memory of the graphics card, for writing only. The places in a texture lie apart, since most meshes have no use for them.
/// </summary>
unsafe struct GeometryRoom
{
    public CardVertex* Vertices;
    public Vector2* Uvs;
    public uint* Indices;
    public int VertexCount;
    public int IndexCount;
}

/// <summary>Triangles that go to the card in one piece.</summary>
struct DrawCall
{
    public ShaderProgram Program;
    /// <summary>Where the program's properties come from, as far as <see cref="Values"/> has none of them.</summary>
    public Material Material;
    public PropertyBlock? Values;
    public StencilUse Stencil;
    public int StencilReference;
    public int StencilMask;
    /// <summary>The part of the target that may change, in its pixels; null is all of it.</summary>
    public PixelRect? Clip;
    public int FirstIndex;
    public int IndexCount;
    /// <summary>Where the mesh stands, for a program that moves vertices; those of others are in the scene already.</summary>
    public Matrix4x4 LocalToScene;
    /// <summary>What the colours are multiplied with, for a program that recolours; those of others have it in them already.</summary>
    public Vector4 Tint;
}

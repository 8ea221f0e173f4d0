/*
 * Intersects the area of each colour with the stencil's outlines and triangulates what remains.
 * Split yields one mesh per colour, AreaOf turns it into outlines, and Stencil cuts, meshes and
 * recolours them before Join combines the colours. Both matrices must lead into the same space,
 * which is also that of the result.
 */
using Clipper2Lib;

namespace DezoPolygon.Meshes;

/// <summary>Cuts coloured meshes to the shape of another, as through a stencil.</summary>
public static class StencilledMeshUtil
{
    public static Mesh? CreateStencilledMesh(Mesh? meshToBeStencilled, Mesh? stencilMesh) =>
        CreateStencilledMesh(meshToBeStencilled, Matrix4x4.Identity, stencilMesh, Matrix4x4.Identity);

    /// <summary>The part of the mesh inside the stencil's area; null when there is none.</summary>
    public static Mesh? CreateStencilledMesh(Mesh? meshToBeStencilled, Matrix4x4 meshToBeStencilledMatrix, Mesh? stencilMesh, Matrix4x4 stencilMeshMatrix)
    {
        // Unlike in ColoredMeshUtil.RemoveMesh, a missing second mesh gives null and not the uncut
        // first one.
        if (!meshToBeStencilled.Exists() || !stencilMesh.Exists())
            return null;
        Paths64 stencil = DezoClipper.CreatePolygons(stencilMesh, stencilMeshMatrix) ?? [];
        return ColoredMeshUtil.Join(
            ColoredMeshUtil.Split(meshToBeStencilled).Select(part => Stencil(ColoredMeshUtil.AreaOf(part, meshToBeStencilledMatrix), stencil)),
            $"{meshToBeStencilled.Name}-{stencilMesh.Name}");
    }

    static Mesh? Stencil(ColoredMeshUtil.ColoredPolygonList area, Paths64 stencil)
    {
        DezoClipper.Intersect(area.PolygonList, stencil, out PolyTree64 inside);
        // MergeHoles has bridged the holes into their outlines, so each polygon can be
        // triangulated alone.
        return Triangulator.CombineMeshes(DezoClipper.MergeHoles(inside).Select(polygon =>
        {
            Mesh mesh = Triangulator.CreateMesh(polygon);
            ColoredMeshUtil.SetMeshColor(mesh, area.Color32);
            return mesh;
        }));
    }
}

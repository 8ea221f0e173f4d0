using Clipper2Lib;

namespace DezoPolygon.Meshes;

/// <summary>Flat meshes with a colour at each vertex, taken apart and put together by their colours. The vertices of a triangle share one colour.</summary>
public static class ColoredMeshUtil
{
    /// <summary>The area that one colour covers.</summary>
    public sealed class ColoredPolygonList(Paths64 polygonList, Color32 color32)
    {
        public Paths64 PolygonList = polygonList;
        public Color32 Color32 = color32;
    }

    /// <summary>One mesh for each colour, in the order in which the colours first occur; the mesh itself when it has only one.</summary>
    public static Mesh[] Split(Mesh mesh)
    {
        MeshData source = new(mesh);
        if (source.Colors is null || source.Colors.TrueForAll(color => color == source.Colors[0]))
            return [mesh];

        List<Mesh> parts = [];
        int[] newIndices = new int[source.Vertices.Count];
        foreach (IGrouping<Color32, int> group in Enumerable.Range(0, source.Vertices.Count).GroupBy(index => source.Colors[index]))
        {
            MeshData part = new(group.Count(), source);
            foreach (int index in group)
            {
                newIndices[index] = part.Vertices.Count;
                part.Vertices.Add(source.Vertices[index]);
                part.Colors!.Add(group.Key);
                part.Normals?.Add(source.Normals![index]);
                part.UV0?.Add(source.UV0![index]);
            }
            for (int i = 0; i + 2 < source.Triangles.Count; i += 3)
            {
                if (source.Colors[source.Triangles[i]] == group.Key)
                    part.Triangles.AddRange([newIndices[source.Triangles[i]], newIndices[source.Triangles[i + 1]], newIndices[source.Triangles[i + 2]]]);
            }
            Color32 color = group.Key;
            parts.Add(part.CreateMesh($"{mesh.Name}-{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}"));
        }
        return [.. parts];
    }

    public static Mesh? Join(IEnumerable<Mesh?> meshes, string name = "Mesh") => Named(Triangulator.CombineMeshes(meshes), name);

    public static void SetMeshColor(Mesh? mesh, Color32 color)
    {
        if (!mesh.Exists() || mesh.Vertices.IsEmpty)
            return;
        Color32[] colors = new Color32[mesh.Vertices.Length];
        Array.Fill(colors, color);
        mesh.SetColors(colors);
    }

    /// <summary>
    /// Flattens a stack of meshes, the lowest first: each covers what lies under it, and what is left of a colour becomes
    /// one area. A single mesh without a matrix comes back as it is, under the new name.
    /// </summary>
    public static Mesh? CombineColoredMeshes(IReadOnlyList<Mesh>? coloredMeshes, IReadOnlyList<Matrix4x4>? matrices = null, string name = "Mesh")
    {
        if (coloredMeshes is not { Count: > 0 })
            return null;
        if (coloredMeshes.Count == 1 && matrices is not { Count: > 0 })
            return Named(coloredMeshes[0], name);

        List<ColoredPolygonList> areas = [];
        for (int i = 0; i < coloredMeshes.Count; i++)
        {
            Matrix4x4 matrix = i < matrices?.Count ? matrices[i] : Matrix4x4.Identity;
            ColoredPolygonList[] parts = [.. Split(coloredMeshes[i]).Select(part => AreaOf(part, matrix))];
            foreach (ColoredPolygonList below in areas)
            {
                foreach (ColoredPolygonList part in parts)
                    below.PolygonList = DezoClipper.ToPolygonList(DezoClipper.Remove(below.PolygonList, part.PolygonList));
            }
            areas.AddRange(parts);
        }
        UniteColors(areas);
        return Join(areas.Select(static area => CreateMesh(area.PolygonList, area.Color32)), name);
    }

    public static Mesh? RemoveMesh(Mesh? coloredMesh, Mesh? meshToRemove, string name = "Mesh") =>
        RemoveMesh(coloredMesh, Matrix4x4.Identity, meshToRemove, Matrix4x4.Identity, name);

    /// <summary>The coloured mesh without the area of the other one; null when nothing is left.</summary>
    public static Mesh? RemoveMesh(Mesh? coloredMesh, Matrix4x4 coloredMeshMatrix, Mesh? meshToRemove, Matrix4x4 meshToRemoveMatrix, string name = "Mesh")
    {
        if (!coloredMesh.Exists() || !meshToRemove.Exists())
            return Named(coloredMesh, name);
        Paths64 toRemove = DezoClipper.CreatePolygons(meshToRemove, meshToRemoveMatrix) ?? [];
        return Join(Split(coloredMesh).Select(part =>
        {
            ColoredPolygonList area = AreaOf(part, coloredMeshMatrix);
            return CreateMesh(DezoClipper.ToPolygonList(DezoClipper.Remove(area.PolygonList, toRemove)), area.Color32);
        }), name);
    }

    internal static ColoredPolygonList AreaOf(Mesh part, Matrix4x4 matrix) =>
        new(DezoClipper.CreatePolygons(part, matrix) ?? [], part.Colors.IsEmpty ? Color32.White : part.Colors[0]);

    static Mesh? CreateMesh(Paths64 polygons, Color32 color)
    {
        Mesh? mesh = Triangulator.CreateMesh(polygons, mergeHoles: true);
        SetMeshColor(mesh, color);
        return mesh;
    }

    /// <summary>Makes one area of all that have the same colour. It keeps the place where the colour comes last, since that is where it covers the most.</summary>
    static void UniteColors(List<ColoredPolygonList> areas)
    {
        Dictionary<Color32, ColoredPolygonList> seen = [];
        for (int i = areas.Count - 1; i >= 0; i--)
        {
            if (seen.TryAdd(areas[i].Color32, areas[i]))
                continue;
            ColoredPolygonList kept = seen[areas[i].Color32];
            kept.PolygonList = DezoClipper.ToPolygonList(DezoClipper.Union(kept.PolygonList, areas[i].PolygonList));
            areas.RemoveAt(i);
        }
    }

    static Mesh? Named(Mesh? mesh, string name)
    {
        mesh?.Name = name;
        return mesh;
    }
}

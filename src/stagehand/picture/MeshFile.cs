using System.Runtime.InteropServices;
using System.Text;

namespace Stagehand;

/// <summary>
/// Meshes as bytes, as bundles hold them. What is read is checked first, so damaged bytes end with a
/// <see cref="BadDataException"/> and never with a mesh that can't be drawn.
/// </summary>
public static class MeshFile
{
    /// <summary>"mesh", and the number of the layout.</summary>
    const uint Mark = 0x6873656D, Layout = 1;

    [Flags]
    enum Parts : uint
    {
        None = 0,
        Depth = 1,
        Colors = 2,
        Uvs = 4,
        Normals = 8,
        Edges = 16,
        LongIndices = 32,
    }

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    readonly record struct Header(uint Mark, uint Layout, Parts Parts, int Vertices, int Indices, int NameLength);

    /// <summary>An edge in five bytes: a thousandth of a pixel is more than enough.</summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    readonly record struct StoredEdge(Half X, Half Y, byte IsOutside);

    public static byte[] Write(Mesh mesh)
    {
        byte[] name = Encoding.UTF8.GetBytes(mesh.Name);
        int count = mesh.Vertices.Length;
        Parts parts = Parts.None;
        foreach (Vector3 vertex in mesh.Vertices)
            parts |= vertex.Z != 0 ? Parts.Depth : Parts.None;
        parts |= Has(mesh.Colors, Parts.Colors) | Has(mesh.Uvs, Parts.Uvs) | Has(mesh.Normals, Parts.Normals) | Has(mesh.Edges, Parts.Edges);
        if (count > ushort.MaxValue + 1)
            parts |= Parts.LongIndices;

        using MemoryStream stream = new();
        Put(stream, [new Header(Mark, Layout, parts, count, mesh.Indices.Length, name.Length)]);
        stream.Write(name);
        if (parts.HasFlag(Parts.Depth))
            Put(stream, mesh.Vertices);
        else
            Put(stream, Convert(mesh.Vertices, static vertex => vertex.AsVector2()));
        Put(stream, mesh.Colors);
        Put(stream, mesh.Uvs);
        Put(stream, mesh.Normals);
        Put(stream, Convert(mesh.Edges, static edge => new StoredEdge((Half)edge.Step.X, (Half)edge.Step.Y, edge.IsOutside ? (byte)1 : (byte)0)));
        if (parts.HasFlag(Parts.LongIndices))
            Put(stream, mesh.Indices);
        else
            Put(stream, Convert(mesh.Indices, static index => (ushort)index));
        return stream.ToArray();

        Parts Has<T>(ReadOnlySpan<T> items, Parts part) => items.Length == count || items.IsEmpty
            ? items.IsEmpty ? Parts.None : part
            : throw new EngineException($"The mesh '{mesh.Name}' has {count} vertices and {items.Length} {part}; give it one for each.");
    }

    public static Mesh Read(ReadOnlySpan<byte> bytes)
    {
        Header header = Take<Header>(ref bytes, 1)[0];
        if (header.Mark != Mark || header.Layout != Layout)
            throw new BadDataException("this is no mesh");
        Parts parts = header.Parts;
        Mesh mesh = new(Encoding.UTF8.GetString(Take<byte>(ref bytes, header.NameLength)));
        mesh.SetVertices(parts.HasFlag(Parts.Depth)
            ? Take<Vector3>(ref bytes, header.Vertices)
            : Convert(Take<Vector2>(ref bytes, header.Vertices), static vertex => new Vector3(vertex, 0)));
        if (parts.HasFlag(Parts.Colors))
            mesh.SetColors(Take<Color32>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Uvs))
            mesh.SetUvs(Take<Vector2>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Normals))
            mesh.SetNormals(Take<Vector3>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Edges))
            mesh.SetEdges(Convert(Take<StoredEdge>(ref bytes, header.Vertices), static edge => new MeshEdge(new((float)edge.X, (float)edge.Y), edge.IsOutside != 0)));
        mesh.SetIndices(parts.HasFlag(Parts.LongIndices)
            ? Take<int>(ref bytes, header.Indices)
            : Convert(Take<ushort>(ref bytes, header.Indices), static index => (int)index));
        if (!bytes.IsEmpty || header.Indices > 0 && !mesh.HasSoundIndices)
            throw new BadDataException($"the mesh '{mesh.Name}' is damaged");
        return mesh;
    }

    static void Put<T>(Stream stream, ReadOnlySpan<T> items) where T : unmanaged => stream.Write(MemoryMarshal.AsBytes(items));

    /// <summary>The counts come from outside: nothing is made before it is known that there are bytes for all of it.</summary>
    static ReadOnlySpan<T> Take<T>(ref ReadOnlySpan<byte> bytes, int count) where T : unmanaged
    {
        long size = (long)count * System.Runtime.CompilerServices.Unsafe.SizeOf<T>();
        if (count < 0 || size > bytes.Length)
            throw new BadDataException("the mesh ends too early");
        ReadOnlySpan<T> items = MemoryMarshal.Cast<byte, T>(bytes[..(int)size]);
        bytes = bytes[(int)size..];
        return items;
    }

    static TTo[] Convert<TFrom, TTo>(ReadOnlySpan<TFrom> items, Func<TFrom, TTo> convert)
    {
        TTo[] converted = new TTo[items.Length];
        for (int i = 0; i < items.Length; i++)
            converted[i] = convert(items[i]);
        return converted;
    }
}

/*
 * Turns a mesh into one run of bytes and back. Write puts down a header, the name and then list
 * after list: all x, all y, z if there is any, colours, uvs, normals, borders, indices. Read has
 * to take them in the same order, since only the counts and flags of the header tell where a list
 * ends and the next begins. Take cuts each piece off the front of a span that is passed by ref, so
 * every call moves the place where the next one reads.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Stagehand;

/// <summary>
/// Meshes as bytes, as bundles hold them. What is read is checked first, so damaged bytes end with a
/// <see cref="BadDataException"/> and never with a mesh that can't be drawn.
/// </summary>
/// <remarks>
/// Neighbours are alike. So places, borders and indices are stored as the difference to the one before, and a bundle packs them
/// to a third of what it would need otherwise.
/// </remarks>
public static class MeshFile
{
    /// <summary>What each file begins with: the letters "mesh", and the number of the layout.</summary>
    const uint Mark = 0x6873656D, Layout = 2;

    /// <summary>
    /// These numbers are stored in the header: a mesh with depth and colours has 1 + 2 = 3. Giving
    /// a part another number changes what existing bytes mean.
    /// </summary>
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

    /// <summary>
    /// Goes into the bytes just as it lies in memory: six fields of four bytes, 24 in all. Their
    /// order and width are part of the layout, so a change here needs a new layout number, by which
    /// Read refuses older bytes.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    readonly record struct Header(uint Mark, uint Layout, Parts Parts, int Vertices, int Indices, int NameLength);

    public static byte[] Write(Mesh mesh)
    {
        byte[] name = Encoding.UTF8.GetBytes(mesh.Name);
        int count = mesh.Vertices.Length;
        Parts parts = Parts.None;
        // A single z other than 0 stores z for all vertices. Without one, a z of -0 comes back as
        // 0.
        foreach (Vector3 vertex in mesh.Vertices)
            parts |= vertex.Z != 0 ? Parts.Depth : Parts.None;
        parts |= Has(mesh.Colors, Parts.Colors) | Has(mesh.Uvs, Parts.Uvs) | Has(mesh.Normals, Parts.Normals) | Has(mesh.Edges, Parts.Edges);
        // With 65,536 vertices the highest index is 65,535, which still fits into a ushort; one
        // vertex more takes four bytes for each index.
        if (count > ushort.MaxValue + 1)
            parts |= Parts.LongIndices;

        using MemoryStream stream = new();
        Put(stream, [new Header(Mark, Layout, parts, count, mesh.Indices.Length, name.Length)]);
        stream.Write(name);
        PutChanges(stream, Convert(mesh.Vertices, static vertex => BitConverter.SingleToInt32Bits(vertex.X)));
        PutChanges(stream, Convert(mesh.Vertices, static vertex => BitConverter.SingleToInt32Bits(vertex.Y)));
        if (parts.HasFlag(Parts.Depth))
            PutChanges(stream, Convert(mesh.Vertices, static vertex => BitConverter.SingleToInt32Bits(vertex.Z)));
        // Lists that the mesh lacks are empty and add no bytes, so they need no condition here.
        // Depth does, because every vertex has a z.
        Put(stream, mesh.Colors);
        Put(stream, mesh.Uvs);
        Put(stream, mesh.Normals);
        // A thousandth of a pixel is more than enough.
        PutChanges(stream, Convert(mesh.Edges, static edge => BitConverter.HalfToInt16Bits((Half)edge.Step.X)));
        // A step is a multiple of 1/64 between -2 and 127/64, which a Half holds exactly, so
        // borders come back unchanged.
        PutChanges(stream, Convert(mesh.Edges, static edge => BitConverter.HalfToInt16Bits((Half)edge.Step.Y)));
        Put(stream, Convert(mesh.Edges, static edge => edge.IsOutside ? (byte)1 : (byte)0));
        if (parts.HasFlag(Parts.LongIndices))
            PutChanges(stream, mesh.Indices.ToArray());
        else
            PutChanges(stream, Convert<int, ushort>(mesh.Indices.ToArray(), static index => (ushort)index));
        return stream.ToArray();

        // An empty list is left out, a full one sets its flag, and any other length throws before
        // a byte is written: the header has only one count for all these lists.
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
        // Taking x first also checks the count: a negative or too large one throws here, before
        // the array of vertices is made.
        int[] x = TakeChanges<int>(ref bytes, header.Vertices), y = TakeChanges<int>(ref bytes, header.Vertices);
        int[]? z = parts.HasFlag(Parts.Depth) ? TakeChanges<int>(ref bytes, header.Vertices) : null;
        Vector3[] vertices = new Vector3[header.Vertices];
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = new(BitConverter.Int32BitsToSingle(x[i]), BitConverter.Int32BitsToSingle(y[i]), z is null ? 0 : BitConverter.Int32BitsToSingle(z[i]));
        // The box isn't stored; this works it out again from the places.
        mesh.SetVertices(vertices);
        if (parts.HasFlag(Parts.Colors))
            mesh.SetColors(Take<Color32>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Uvs))
            mesh.SetUvs(Take<Vector2>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Normals))
            mesh.SetNormals(Take<Vector3>(ref bytes, header.Vertices));
        if (parts.HasFlag(Parts.Edges))
            mesh.SetEdges(TakeEdges(ref bytes, header.Vertices));
        mesh.SetIndices(parts.HasFlag(Parts.LongIndices)
            ? TakeChanges<int>(ref bytes, header.Indices)
            : Convert(TakeChanges<ushort>(ref bytes, header.Indices), static index => (int)index));
        // Bytes left over mean that the counts don't fit the content. A mesh without indices is
        // let through, because HasValidIndices is false when there are no vertices either.
        if (!bytes.IsEmpty || header.Indices > 0 && !mesh.HasValidIndices)
            throw new BadDataException($"the mesh '{mesh.Name}' is damaged");
        return mesh;
    }

    static MeshEdge[] TakeEdges(ref ReadOnlySpan<byte> bytes, int count)
    {
        short[] x = TakeChanges<short>(ref bytes, count), y = TakeChanges<short>(ref bytes, count);
        ReadOnlySpan<byte> isOutside = Take<byte>(ref bytes, count);
        MeshEdge[] edges = new MeshEdge[count];
        for (int i = 0; i < count; i++)
            edges[i] = new(new((float)BitConverter.Int16BitsToHalf(x[i]), (float)BitConverter.Int16BitsToHalf(y[i])), isOutside[i] != 0);
        return edges;
    }

    static void PutChanges<T>(Stream stream, T[] items) where T : unmanaged, IBinaryInteger<T>
    {
        // Works in place and overwrites what it is given. It runs from the end because each item
        // needs its neighbour's old value: 4, 5, 7 becomes 4, 1, 2, while from the front the last
        // would be 7 - 1 = 6.
        for (int i = items.Length - 1; i > 0; i--)
            items[i] -= items[i - 1];
        Put<T>(stream, items);
    }

    static T[] TakeChanges<T>(ref ReadOnlySpan<byte> bytes, int count) where T : unmanaged, IBinaryInteger<T>
    {
        T[] items = Take<T>(ref bytes, count).ToArray();
        // Runs from the front, as each sum needs the finished one before it. Overflow cancels out:
        // the ushorts 5, 3 are stored as 5, 65534, and 5 + 65534 wraps around to 3.
        for (int i = 1; i < items.Length; i++)
            items[i] += items[i - 1];
        return items;
    }

    static void Put<T>(Stream stream, ReadOnlySpan<T> items) where T : unmanaged => stream.Write(MemoryMarshal.AsBytes(items));

    /// <summary>Takes items from the beginning of the bytes. Their count comes from outside: nothing is made before it is known that there are bytes for all of them.</summary>
    static ReadOnlySpan<T> Take<T>(ref ReadOnlySpan<byte> bytes, int count) where T : unmanaged
    {
        // As a long, because 600,000,000 items of 12 bytes would wrap around to a negative int and
        // pass the check below.
        long size = (long)count * System.Runtime.CompilerServices.Unsafe.SizeOf<T>();
        if (count < 0 || size > bytes.Length)
            throw new BadDataException("the mesh ends too early");
        // A view of the same bytes and no copy, so whoever wants to change the items calls ToArray
        // first.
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

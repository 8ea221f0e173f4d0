using System.Runtime.CompilerServices;

namespace Stagehand;

/// <summary>
/// The corners of a mesh's triangles, as numbers of its vertices. They are most of a mesh, so each is kept in two bytes for as long as that
/// is enough.
/// </summary>
public readonly ref struct MeshIndices
{
    internal MeshIndices(ReadOnlySpan<ushort> few, ReadOnlySpan<int> many)
    {
        Short = few;
        Long = many;
    }

    /// <summary>The indices when two bytes are enough for each. Otherwise this is empty, and <see cref="Long"/> has them.</summary>
    internal ReadOnlySpan<ushort> Short { get; }
    internal ReadOnlySpan<int> Long { get; }

    public int Length => Short.Length + Long.Length;
    public int this[int place] => Long.IsEmpty ? Short[place] : Long[place];

    public MeshIndices Slice(int start, int length) => Long.IsEmpty ? new(Short.Slice(start, length), []) : new([], Long.Slice(start, length));

    public void CopyTo(Span<int> to)
    {
        Long.CopyTo(to);
        for (int i = 0; i < Short.Length; i++)
            to[i] = Short[i];
    }

    public int[] ToArray()
    {
        int[] all = new int[Length];
        CopyTo(all);
        return all;
    }

    public Enumerator GetEnumerator() => new(this);

    public ref struct Enumerator(MeshIndices all)
    {
        readonly MeshIndices m_All = all;
        int m_Place = -1;

        public readonly int Current
        {
            [MethodImpl(MethodImplOptions.AggressiveInlining)]
            get => m_All[m_Place];
        }

        public bool MoveNext() => ++m_Place < m_All.Length;
    }
}

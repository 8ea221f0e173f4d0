namespace Stagehand;

/// <summary>
/// Values of shader properties. A material holds one; a renderer can have another that goes before its material's, so that
/// many can share a material and still look different. Colours and vectors are one kind: what was set as one can be read
/// as the other. What was never set reads as zero, or as none.
/// </summary>
public sealed class PropertyBlock
{
    Entry[] m_Entries = [];
    int m_Count;

    public bool IsEmpty => m_Count == 0;

    public bool Has(int property) => IndexOf(property) >= 0;

    public float GetFloat(int property) => GetVector(property).X;
    public int GetInt(int property) => (int)GetVector(property).X;
    public Color GetColor(int property) => (Color)GetVector(property);
    public Vector4 GetVector(int property) => TryGetVector(property, out Vector4 value) ? value : default;
    public Texture? GetTexture(int property) => IndexOf(property) is >= 0 and int at ? m_Entries[at].Texture.OrNull() : null;

    /// <summary>The whole list of vectors of a property; it stays valid until the property is set again.</summary>
    public ReadOnlySpan<Vector4> GetVectors(int property) => IndexOf(property) is >= 0 and int at ? m_Entries[at].Vectors : default;

    public void SetFloat(int property, float value) => Take(property).Vector = new(value, 0, 0, 0);
    public void SetInt(int property, int value) => Take(property).Vector = new(value, 0, 0, 0);
    public void SetColor(int property, Color value) => Take(property).Vector = value;
    public void SetVector(int property, Vector4 value) => Take(property).Vector = value;
    public void SetTexture(int property, Texture? value) => Take(property).Texture = value;

    public void SetVectors(int property, ReadOnlySpan<Vector4> values) => Take(property).SetVectors(values);

    public void Clear()
    {
        Array.Clear(m_Entries, 0, m_Count);
        m_Count = 0;
    }

    /// <summary>Makes this block equal to the other; with none it is empty afterwards.</summary>
    public void CopyFrom(PropertyBlock? other)
    {
        if (other == this)
            return;
        int count = other?.m_Count ?? 0;
        if (m_Entries.Length < count)
            Array.Resize(ref m_Entries, count);
        for (int i = 0; i < count; i++)
            m_Entries[i].CopyFrom(other!.m_Entries[i]);
        if (m_Count > count)
            Array.Clear(m_Entries, count, m_Count - count);
        m_Count = count;
    }

    /// <summary>Whether both hold the same values, set in the same order.</summary>
    internal bool Matches(PropertyBlock other)
    {
        if (m_Count != other.m_Count)
            return false;
        for (int i = 0; i < m_Count; i++)
        {
            if (!m_Entries[i].Matches(other.m_Entries[i]))
                return false;
        }
        return true;
    }

    /// <summary>Everything that is set, for whoever stores it. Of the three values of each, one counts.</summary>
    internal IEnumerable<(int Property, Vector4 Vector, Vector4[]? Vectors, Texture? Texture)> Values
    {
        get
        {
            for (int i = 0; i < m_Count; i++)
                yield return (m_Entries[i].Property, m_Entries[i].Vector, m_Entries[i].Vectors.IsEmpty ? null : m_Entries[i].Vectors.ToArray(), m_Entries[i].Texture.OrNull());
        }
    }

    internal bool TryGetVector(int property, out Vector4 value)
    {
        int at = IndexOf(property);
        value = at >= 0 ? m_Entries[at].Vector : default;
        return at >= 0;
    }

    // Blocks hold a handful of values; going through them is faster than any table.
    int IndexOf(int property)
    {
        for (int i = 0; i < m_Count; i++)
        {
            if (m_Entries[i].Property == property)
                return i;
        }
        return -1;
    }

    ref Entry Take(int property)
    {
        int at = IndexOf(property);
        if (at < 0)
        {
            if (m_Count == m_Entries.Length)
                Array.Resize(ref m_Entries, Math.Max(4, m_Count * 2));
            at = m_Count++;
            m_Entries[at].Property = property;
        }
        return ref m_Entries[at];
    }

    struct Entry
    {
        public int Property;
        public Vector4 Vector;
        public Texture? Texture;
        Vector4[]? m_Vectors;

        public readonly ReadOnlySpan<Vector4> Vectors => m_Vectors;

        public void SetVectors(ReadOnlySpan<Vector4> values)
        {
            // The array belongs to this entry alone, so it can be written over in every frame.
            if (m_Vectors?.Length != values.Length)
                m_Vectors = new Vector4[values.Length];
            values.CopyTo(m_Vectors);
        }

        public readonly bool Matches(in Entry other) =>
            Property == other.Property && Vector == other.Vector && Texture == other.Texture && Vectors.SequenceEqual(other.Vectors);

        public void CopyFrom(in Entry other)
        {
            Property = other.Property;
            Vector = other.Vector;
            Texture = other.Texture;
            if (other.m_Vectors is null)
                m_Vectors = null;
            else
                SetVectors(other.m_Vectors);
        }
    }
}

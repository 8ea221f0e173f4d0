namespace Stagehand;

/// <summary>A set of pairs of layers. Which of the two comes first makes no difference.</summary>
public sealed class LayerPairs
{
    readonly uint[] m_Rows = new uint[32];

    public bool this[int layer, int other]
    {
        get => (m_Rows[layer] >> other & 1) != 0;
        set
        {
            Set(layer, other, value);
            Set(other, layer, value);
        }
    }

    void Set(int row, int bit, bool value) => m_Rows[row] = value ? m_Rows[row] | 1u << bit : m_Rows[row] & ~(1u << bit);
}

namespace DezoPlayset.Pieces;

/// <summary>Kinds of pieces in an order, from the entries on its object and below it, and the place in the list that was reached.</summary>
public sealed partial class PieceSKUList : Component
{
    List<SerializedPieceSKU>? m_SKUList;
    int m_CurrentIndex;

    /// <summary>Whether it begins at any place of the list, not always at its start.</summary>
    [SceneData] public bool RandomizeStartIndex { get; set; }

    /// <summary>The entries of the list, as they were at the first look.</summary>
    public IReadOnlyList<SerializedPieceSKU> SKUList => Entries;

    public int Count => Entries.Count;
    public bool IsEmpty => Count == 0;

    /// <summary>The place in the list that was reached. The list has no ends: whatever is set comes to lie in it.</summary>
    public int CurrentIndex { get => m_CurrentIndex; set => m_CurrentIndex = WrappedIndex(value); }

    List<SerializedPieceSKU> Entries => m_SKUList ??= [.. FindAllBelow<SerializedPieceSKU>()];

    public int WrappedIndex(int value)
    {
        int count = Math.Max(1, Count);
        return (value % count + count) % count;
    }

    public string? GetSKUAt(int index) => IsEmpty ? null : Entries[WrappedIndex(index)].SKU;

    public string? GetNext() => Step(1);

    /// <summary>Returns a kind by chance: neither the same again nor, in a long list, the one before it.</summary>
    public string? GetRandom() => Step(Chance.Range(1, Count - 1));

    public string[] GetAll() => [.. Entries.Select(static entry => entry.SKU)];

    public bool Contains(string sku)
    {
        foreach (SerializedPieceSKU entry in Entries)
        {
            if (entry.SKU == sku)
                return true;
        }
        return false;
    }

    public void Shuffle()
    {
        for (int i = 0; i < Count; i++)
        {
            int other = Chance.Range(0, Count);
            (Entries[i], Entries[other]) = (Entries[other], Entries[i]);
        }
    }

    /// <summary>Begins at the last entry, so that the first step leads to the first one; or at any, if chance decides.</summary>
    protected override void Wake() => CurrentIndex = RandomizeStartIndex ? Chance.Range(0, Count) : Count - 1;

    string? Step(int by)
    {
        CurrentIndex += by;
        return GetSKUAt(CurrentIndex);
    }
}

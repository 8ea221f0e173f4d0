using System.Collections;
using DezoCrew.Pieces;
using DezoCrew.Rigs;
using DezoCrew.Storage;
using DezoPlayset.Pieces;

namespace DezoCrew.Playset;

/// <summary>Turns the friends that a child has made into pieces of a playset. Each is one stack: who it is, and what it brings along.</summary>
public sealed partial class PlaysetCrewRoster : Component
{
    /// <summary>How long the playset waits for the friends, in seconds. One who takes longer is left at home this time.</summary>
    const float Patience = 15;

    readonly Dictionary<string, IPiece?> m_Pieces = [];

    /// <summary>The friends who are still being assembled, by their places at home.</summary>
    readonly HashSet<int> m_Awaited = [];

    /// <summary>The kinds that the friends get, by their places at home.</summary>
    [SceneData] public partial PieceSKUList? Members { get; set; }
    [SceneData] public partial CrewCharacterFactory? Factory { get; set; }

    public int Size => Members?.Count ?? 0;

    /// <summary>Whether everybody is here who can come.</summary>
    public bool IsAssembled { get; private set; }

    Action<PlaysetCrewRoster>? DidAssemble { get; set; }

    /// <summary>Begins to assemble all friends. The completion is called once, whoever is missing.</summary>
    public void Assemble(Action<PlaysetCrewRoster>? completion)
    {
        (IsAssembled, DidAssemble) = (false, completion);
        m_Awaited.UnionWith(Enumerable.Range(0, Size));
        for (int i = 0; i < Size; i++)
            CrewCharacterStorage.Load(i, OnCharacterLoaded);
        Complete();
        if (!IsAssembled)
            StartRoutine(LosePatience());
    }

    /// <summary>The piece that a friend is. None for who is missing, and for what is no friend.</summary>
    public IPiece? GetPiece(string? memberSKU) => memberSKU is null ? null : m_Pieces.GetValueOrDefault(memberSKU).OrNull();

    public string? GetMemberSKUAt(int index) => index >= 0 && index < Size ? Members!.GetSKUAt(index) : null;

    public static bool IsCrewSKU(string? sku) => CrewPieceSKU.IsCrewSKU(sku);
    public bool IsMemberSKU(string? sku) => sku is not null && Members?.Contains(sku) == true;

    /// <summary>Whether a piece is something that a friend brings along.</summary>
    public bool IsAccessorySKU(string? sku) => IsCrewSKU(sku) && !IsMemberSKU(sku);

    void OnCharacterLoaded(CrewStorageResult result)
    {
        CrewStoredCharacter stored = result.Character;
        if (stored.Definition is { } definition && Factory is { } factory)
            factory.Assemble(definition, (_, character) => Welcome(character, stored.Index));
        else
            AddPieceAt(null, stored.Index);
    }

    void Welcome(CrewCharacter character, int index)
    {
        if (!m_Awaited.Contains(index))
        {
            // The playset has begun without it, and has no place where it could stand.
            character.SceneObject.Destroy();
            return;
        }
        AddPieceAt(InitPieces(character, index), index);
    }

    void AddPieceAt(IPiece? piece, int index)
    {
        if (GetMemberSKUAt(index) is { } sku)
            m_Pieces[sku] = piece;
        m_Awaited.Remove(index);
        Complete();
    }

    void Complete()
    {
        if (IsAssembled || m_Awaited.Count > 0)
            return;
        IsAssembled = true;
        DidAssemble?.Invoke(this);
    }

    IEnumerator LosePatience()
    {
        yield return Wait.Seconds(Patience);
        if (IsAssembled)
            yield break;
        Log.Error($"The friends at {string.Join(", ", m_Awaited.Order())} took too long; the playset begins without them.", this);
        m_Awaited.Clear();
        Complete();
    }

    Piece? InitPieces(CrewCharacter character, int index)
    {
        Piece[] pieces = character.FindAllBelow<Piece>(includeInactive: true);
        for (int i = 0; i < pieces.Length; i++)
        {
            InitPiece(pieces[i], index);
            if (i == 0)
                pieces[i].Transform.SetParent(Transform.Root, keepScenePosition: true);
            else
                pieces[i - 1].Socket?.Attach(pieces[i]);
        }
        // What is left of the character still knows its colours and its voice, so it stays as long as the scene does.
        character.Transform.SetParent(Transform, keepScenePosition: true);
        return pieces.Length > 0 ? pieces[0] : null;
    }

    void InitPiece(Piece piece, int index)
    {
        piece.SKU = GetIndexedSKU(piece.SKU, index);
        foreach (ICrewPlaysetPieceInitializer initializer in OwnedByPiece.FindAll<ICrewPlaysetPieceInitializer>(piece))
            initializer.OnPlaysetPieceInitialize(piece);
    }

    /// <summary>
    /// The kind of piece that a part of a friend becomes. All friends are built from the same parts: where a list holds the part's kind,
    /// the friend takes the kind that stands in its own place.
    /// </summary>
    string GetIndexedSKU(string sku, int index)
    {
        if (Array.Find(FindAllBelow<PieceSKUList>(), list => list.Contains(sku)) is not { } list)
            return sku;
        if (index >= 0 && index < list.Count)
            return list.GetSKUAt(index)!;
        Log.Warning($"Index {index} is out of range for the list {list}", list);
        return sku;
    }
}

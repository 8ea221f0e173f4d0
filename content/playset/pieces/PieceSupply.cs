using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Stagings;

namespace Content.Playset;

/// <summary>
/// All pieces of a playset. <see cref="Add"/> one of each kind: it is the template. <see cref="Place"/> says where one stands when
/// the playset begins; machines, trees and characters get more of them from the piece manager.
/// </summary>
sealed class PieceSupply
{
    readonly SceneObject m_Inventory;
    readonly SceneObject m_Staging;
    readonly Dictionary<string, PieceInventoryEntry> m_Entries = [];
    readonly Dictionary<string, int> m_Placed = [];

    public PieceSupply(SceneObject root, SceneObject scenery)
    {
        m_Inventory = Author.Object("inventory", root);
        Author.Add<PieceInventory>(m_Inventory);
        SceneObject stagings = Author.Object("stagings", scenery);
        Stagings = Author.Add<StagingController>(stagings);
        (Stagings.PanDistance, Stagings.PanForce) = (4, 0.001f);
        m_Staging = Author.Object("staging", stagings);
        View = Author.Add<Staging>(m_Staging);
        Author.Add<PieceAttacher>(m_Staging);
        Lost = Author.Add<PieceSKUList>(Author.Object("what can be lost", root));
    }

    public StagingController Stagings { get; }

    /// <summary>Where the playset is first seen.</summary>
    public Staging View { get; }

    /// <summary>
    /// The kinds that are all in play when the playset begins, for something that hands them out again when they are lost. It is filled
    /// once the playset is complete.
    /// </summary>
    public PieceSKUList Lost { get; }

    public bool Has(string kind) => m_Entries.ContainsKey(kind);

    /// <summary>Adds a new kind of piece, of which there are none yet.</summary>
    public void Add(Piece template)
    {
        SceneObject entry = Author.Object(template.SKU, m_Inventory);
        template.Transform.SetParent(entry.Transform, keepScenePosition: false);
        m_Entries.Add(template.SKU, Author.Add<PieceInventoryEntry>(entry));
        m_Entries[template.SKU].Supply = 0;
    }

    /// <summary>The piece of which all others of its kind are copies.</summary>
    public Piece TemplateOf(string kind) => m_Entries[kind].FindBelow<Piece>()!;

    /// <summary>Lets so many more of a kind be in play at a time.</summary>
    public void Stock(string kind, int count) => m_Entries[kind].Supply += count;

    /// <summary>Places one more of a kind, which is there when the playset begins.</summary>
    /// <param name="home">The socket that takes the piece. Without one, it goes to whatever would catch it there, such as a piece that stands there already.</param>
    /// <param name="place">Seen from the socket. On a floor only x counts.</param>
    public void Place(string kind, Socket? home, Vector2 place)
    {
        Stock(kind, 1);
        m_Placed[kind] = m_Placed.GetValueOrDefault(kind) + 1;
        SceneObject spot = Author.Object(kind, m_Staging);
        spot.Transform.Position = home?.Transform.ToScenePoint(place.AsVector3()) ?? place.AsVector3();
        PieceSocketMapping mapping = Author.Add<PieceSocketMapping>(spot);
        (mapping.SKU, mapping.Socket) = (kind, home);
    }

    public void Finish()
    {
        foreach ((string kind, PieceInventoryEntry entry) in m_Entries)
        {
            if (entry.Supply == m_Placed.GetValueOrDefault(kind))
                Author.Add<SerializedPieceSKU>(Lost.SceneObject).SKU = kind;
        }
    }
}

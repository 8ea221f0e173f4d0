using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>Gathers the abilities of a piece from the components on its object and below it.</summary>
public sealed partial class Piece : Component, IPiece
{
    Cached<Alignable> m_Alignable;
    Cached<Floorable> m_Floorable;
    Cached<Grabbable> m_Grabbable;
    Cached<Moveable> m_Moveable;
    Cached<Socket> m_Socket;
    Cached<Socketable> m_Socketable;

    [SceneData] public string SKU { get; set; } = "";

    /// <summary>Its own; what stands on it is counted by its socket.</summary>
    [SceneData] public float Mass { get; set; }
    [SceneData] public SpotMessageRouter? SpotMessageRouter { get; set; }
    [SceneData] public bool IsEdible { get; set; }
    [SceneData] public Color[] EdibleColors { get; set; } = [];
    [SceneData] public bool IsTrashable { get; set; }

    public Moveable? Moveable => m_Moveable.Get(this, static piece => piece.Find<Moveable>());
    public Socketable? Socketable => m_Socketable.Get(this, static piece => piece.Find<Socketable>());
    public Alignable? Alignable => m_Alignable.Get(this, static piece => piece.FindBelow<Alignable>());
    public Floorable? Floorable => m_Floorable.Get(this, static piece => piece.FindBelow<Floorable>());
    public Grabbable? Grabbable => m_Grabbable.Get(this, static piece => piece.FindBelow<Grabbable>());

    /// <summary>None for a piece that nothing can stand on.</summary>
    public Socket? Socket => m_Socket.Get(this, static piece => piece.FindBelow<Socket>());
}

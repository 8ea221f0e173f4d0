using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>Gathers the abilities of a piece from the components on its object and below it.</summary>
public sealed partial class Piece : Component, IPiece
{
    [SceneData] public string SKU { get; set; } = "";

    /// <summary>The mass of the piece alone; what stands on it is counted by its socket.</summary>
    [SceneData] public float Mass { get; set; }
    [SceneData] public partial SpotMessageRouter? SpotMessageRouter { get; set; }
    [SceneData] public bool IsEdible { get; set; }
    [SceneData] public Color[] EdibleColors { get; set; } = [];
    [SceneData] public bool IsTrashable { get; set; }

    [Find] public partial Moveable? Moveable { get; }
    [Find] public partial Socketable? Socketable { get; }
    [FindBelow] public partial Alignable? Alignable { get; }
    [FindBelow] public partial Floorable? Floorable { get; }
    [FindBelow] public partial Grabbable? Grabbable { get; }

    /// <summary>The socket for what stands on the piece; none for one on which nothing can stand.</summary>
    [FindBelow] public partial Socket? Socket { get; }
}

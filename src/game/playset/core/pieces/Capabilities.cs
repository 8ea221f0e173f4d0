// What a piece can do, one interface for each ability. Code asks an object for the ability that it needs, never for its class,
// so that a vehicle, a floor or a scrolling list can have it too.

using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Core
{
    public interface IMoveable
    {
        Moveable? Moveable { get; }
    }

    public interface IMass
    {
        /// <summary>The least mass, since what is pushed can't weigh less.</summary>
        const float Smallest = 0.001f;

        float Mass { get; }
    }

    public interface IGrabbable
    {
        Grabbable? Grabbable { get; }
    }

    public interface IDraggable : IGrabbable, IMoveable;

    /// <summary>Can be placed by a point of its own, such as its feet.</summary>
    public interface IAlignable : IMoveable
    {
        Alignable? Alignable { get; }
    }
}

namespace DezoPlayset.Flooring
{
    public interface IFloorable : IAlignable
    {
        Floorable? Floorable { get; }
    }
}

namespace DezoPlayset.Sockets
{
    /// <summary>Lives in one socket at a time.</summary>
    public interface ISocketable : IMoveable, IMass
    {
        Socketable? Socketable { get; }
    }

    /// <summary>Carries a socket that others can live in.</summary>
    public interface ISocket
    {
        Socket? Socket { get; }
    }
}

namespace DezoPlayset.Eating
{
    public interface IEdible : ISocketable
    {
        bool IsEdible { get; }

        /// <summary>The colours of the crumbs that fly when it is eaten.</summary>
        Color[] EdibleColors { get; }
    }
}

namespace DezoPlayset.Spots
{
    public interface ISpotMessageRouter
    {
        SpotMessageRouter? SpotMessageRouter { get; }
    }
}

namespace DezoPlayset.Trashing
{
    public interface ITrashable : ISocketable
    {
        bool IsTrashable { get; }
    }

    public static class TrashableUtil
    {
        public static bool IsTrashable(object? item) => item.OrNull() is ITrashable { IsTrashable: true };
    }
}

namespace DezoPlayset.Pieces
{
    /// <summary>Whatever a child can drag about in a playset.</summary>
    public interface IPiece : IDraggable, Eating.IEdible, IFloorable, ISocket, ISpotMessageRouter, Trashing.ITrashable
    {
        /// <summary>The kind of piece.</summary>
        string SKU { get; }
    }
}

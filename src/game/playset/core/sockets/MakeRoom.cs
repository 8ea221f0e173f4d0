using System.Collections.Immutable;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets nothing that stands on a floor be lost behind another: low things stand in front of high ones, and those in the same place
/// move apart a little.
/// </summary>
public sealed partial class MakeRoom : SocketWatcher, ISocketDriver
{
    /// <summary>What a step adds to the speed of things that are closer than they should be, for each unit.</summary>
    const float Strength = 0.006f;

    /// <summary>The least distance from the middle of one thing to that of the next, in scene units.</summary>
    [SceneData] public float Distance { get; set; }

    /// <summary>Lets the driver run before the floor moves the things on it.</summary>
    public int DriverPriority => 1;

    public void UpdateDriver()
    {
        ImmutableArray<ISocketable> contents = Socket?.GetContents() ?? [];
        for (int i = 1; i < contents.Length; i++)
        {
            for (int j = 0; j < i; j++)
                Part(contents[i].Moveable, contents[j].Moveable, Distance);
        }
    }

    /// <summary>Returns the push that takes a body away from another one of the same parent, if they are closer than that. The other one gets the opposite.</summary>
    public static Vector2 GetPush(Moveable one, Moveable other, float distance)
    {
        float way = one.LocalPosition.X - other.LocalPosition.X, missing = distance - Math.Abs(way);
        return missing <= 0 ? default : new(missing * Strength * (way < 0 ? -1 : 1), 0);
    }

    protected override void Enabled()
    {
        base.Enabled();
        SocketManager.Instance?.AddDriver(this);
    }

    protected override void Disabled()
    {
        base.Disabled();
        SocketManager.Instance?.RemoveDriver(this);
    }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (SocketableUtil.GetSocketable(piece)?.Layer is not { } layer)
            return;
        int higher = 0;
        foreach (ISocketable other in socket.Contents)
            higher += other != piece && HeightOf(other) >= HeightOf(piece) ? 1 : 0;
        socket.Layer?.Insert(higher, layer);
    }

    static void Part(Moveable? one, Moveable? other, float distance)
    {
        if (!one.Exists() || !other.Exists())
            return;
        Vector2 push = GetPush(one, other, distance);
        one.Velocity += push;
        other.Velocity -= push;
    }

    /// <summary>Half the height of a piece, as far as a finger finds it.</summary>
    static float HeightOf(ISocketable piece) => MoveableUtil.GetMoveable(piece)?.Find<TouchArea>()?.Extents.Y ?? 0;
}

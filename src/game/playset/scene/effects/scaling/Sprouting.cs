using DezoPlayset.Sockets;

namespace DezoPlayset.Effects.Scaling;

/// <summary>Marks a place where things are made: whatever comes out of stock there is seen to grow.</summary>
public sealed class Sprouting : SocketCompanion
{
    public static Sprouting? FindInstance(Socket? socket) => FindOf<Sprouting>(socket);
}

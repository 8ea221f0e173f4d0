using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Water;

/// <summary>The wave before something that floats. It grows as wide as whatever it would not hide, such as a wheelchair.</summary>
public sealed partial class FloatWave : SocketWatcher
{
    float? m_Size;

    /// <summary>How wide it is by itself, in scene units.</summary>
    [SceneData] public float Width { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        m_Size ??= Transform.LocalScale.X;
        Transform.LocalScale = Transform.LocalScale with { X = m_Size.Value * Math.Max(1, HollowTop.WidthOf(piece) / Width) };
    }
}

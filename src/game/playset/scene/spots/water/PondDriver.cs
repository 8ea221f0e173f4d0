using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Water;

/// <summary>A stretch of water with all that floats in it: moves both.</summary>
public sealed partial class PondDriver : SpotDriver
{
    PondWave[]? m_Waves;

    // Seen from its own place.

    [SceneData] internal float m_LeftBound;
    [SceneData] internal float m_RightBound;
    [SceneData] internal float m_WaterHeight;

    [FindBelow] public partial PondSocketDriver? SocketDriver { get; }

    // In the scene.

    public float LeftBound => Transform.Position.X + m_LeftBound;
    public float RightBound => Transform.Position.X + m_RightBound;
    public float WaterHeight => Transform.Position.Y + m_WaterHeight;

    public bool IsInWater(Moveable body) => IsInWater(body.Position);

    /// <summary>Whether a point is in the water. Everything below the surface is, even what is seen in front of the pond.</summary>
    public bool IsInWater(Vector2 point) => point.Y <= WaterHeight && point.X >= LeftBound && point.X <= RightBound;

    /// <summary>Makes the water as wide as its places lie apart, and as high as they are.</summary>
    public void SetBounds()
    {
        Socket[] places = FindAllBelow<Socket>();
        if (places.Length == 0)
            return;
        m_LeftBound = places.Min(static place => place.Position.X) - Transform.Position.X;
        m_RightBound = places.Max(static place => place.Position.X) - Transform.Position.X;
        m_WaterHeight = places[^1].Position.Y - Transform.Position.Y;
    }

    public override void UpdateDriver()
    {
        SocketDriver?.UpdateSockets();
        foreach (PondWave wave in m_Waves ??= FindAllBelow<PondWave>())
            wave.OrNull()?.UpdateWave();
    }

    protected override void Reset() => SetBounds();
}

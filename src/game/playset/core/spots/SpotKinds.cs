// These spots add nothing but their class: what spots tell is routed by it.

namespace DezoPlayset.Spots.Air
{
    /// <summary>A place where pieces fall or float.</summary>
    public sealed class AirSpot : Spot;
}

namespace DezoPlayset.Spots.Ground
{
    /// <summary>A place where pieces stand.</summary>
    public sealed class GroundSpot : Spot;
}

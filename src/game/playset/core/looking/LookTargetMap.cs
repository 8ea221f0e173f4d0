using DezoPlayset.Proximity;

namespace DezoPlayset.Looking;

/// <summary>All that is worth looking at now, for everybody below it.</summary>
public sealed class LookTargetMap : ProximityPointMap<ILookTarget>
{
    readonly RangeMarker m_RangeMin = new(), m_RangeMax = new();

    /// <summary>From left to right. Only the place from side to side counts.</summary>
    public List<ILookTarget> GetTargets(Vector2 min, Vector2 max)
    {
        (m_RangeMin.Position, m_RangeMax.Position) = (min, max);
        return GetPoints(m_RangeMin, m_RangeMax);
    }

    sealed class RangeMarker : ILookTarget
    {
        public Vector2 Position { get; set; }
        public bool IsActive => false;
    }
}

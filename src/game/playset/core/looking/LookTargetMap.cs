using DezoPlayset.Proximity;

namespace DezoPlayset.Looking;

/// <summary>All that is worth looking at now, for everybody below it. It is on its way most of the time, and doesn't tell.</summary>
public sealed class LookTargetMap : ProximityPointMap<ILookTarget>
{
    /// <summary>From left to right. Only the place from side to side counts.</summary>
    public List<ILookTarget> GetTargets(Vector2 min, Vector2 max)
    {
        List<ILookTarget> found = [];
        GetTargets(min, max, found);
        return found;
    }

    /// <summary>Adds to the list, for those who look round all the time.</summary>
    public void GetTargets(Vector2 min, Vector2 max, List<ILookTarget> found)
    {
        UpdateAllPoints();
        GetPoints(min, max, found);
    }
}

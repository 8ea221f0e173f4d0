using DezoPlayset.Proximity;

namespace DezoPlayset.Looking;

/// <summary>All that is worth looking at now, for everybody below it. Its places are looked up anew whenever somebody asks.</summary>
public sealed class LookTargetMap : ProximityPointMap<ILookTarget>
{
    /// <summary>Returns the targets between two points from left to right. Only the place from side to side counts.</summary>
    public List<ILookTarget> GetTargets(Vector2 min, Vector2 max)
    {
        List<ILookTarget> found = [];
        GetTargets(min, max, found);
        return found;
    }

    /// <summary>Adds the targets between two points to a list, for those who look round all the time.</summary>
    public void GetTargets(Vector2 min, Vector2 max, List<ILookTarget> found)
    {
        UpdateAllPoints();
        GetPoints(min, max, found);
    }
}

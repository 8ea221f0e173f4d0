using DezoPlayset.Proximity;

namespace DezoPlayset.Sockets;

/// <summary>The sockets below it that pieces can snap onto, ordered along its own x axis.</summary>
public sealed class SocketProximityMap : ProximityPointMap<SocketProximityPoint>
{
    protected override Vector2 ToMap(Vector2 scene) => Transform.ToLocalPoint(scene.AsVector3()).AsVector2();
}

public static class SocketProximityUtil
{
    /// <summary>Returns the points between two places: those of the first map, then those of the next.</summary>
    public static List<SocketProximityPoint> GetPoints(Vector2 minimum, Vector2 maximum, IEnumerable<SocketProximityMap?> maps)
    {
        List<SocketProximityPoint> found = [];
        foreach (SocketProximityMap? map in maps)
        {
            if (map.Exists())
                map.GetPoints(minimum, maximum, found);
            else
                Log.Warning("Attempted to check a null SocketProximityMap. Did you delete a SocketProximityMap by accident?");
        }
        return found;
    }
}

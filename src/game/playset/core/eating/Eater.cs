using DezoCore.Depth;
using DezoPlayset.Proximity;

namespace DezoPlayset.Eating;

/// <summary>A mouth.</summary>
public interface IEater : IProximityPoint
{
    Layer? MouthLayer { get; }

    /// <summary>Where the crumbs fly; without one there are none.</summary>
    Layer? SplatLayer { get; }

    void Eat(IEdible edible);
}

/// <summary>On a mouth or above it: hears of each meal.</summary>
public interface IEatObserver
{
    void OnDidEat(IEater eater, IEdible edible);
}

/// <summary>The open mouths below it. There are few, and they don't tell when they move.</summary>
public sealed class EaterMap : ProximityPointMap<IEater>
{
    public List<IEater> GetEaters(Vector2 minimum, Vector2 maximum)
    {
        UpdateAllPoints();
        return GetPoints(minimum, maximum);
    }
}

public static class EaterUtil
{
    /// <summary>Tells all observers on the mouth's object and above it, the nearest first.</summary>
    public static void NotifyDidEat<T>(T eater, IEdible edible) where T : Component, IEater
    {
        for (SceneObject? at = eater.SceneObject; at is not null; at = at.Parent)
        {
            foreach (IEatObserver observer in at.FindAll<IEatObserver>())
                Log.Guard(() => observer.OnDidEat(eater, edible), observer);
        }
    }
}

public static class EdibleUtil
{
    public static bool IsEdible(object? item) => item.OrNull() is IEdible { IsEdible: true };
}

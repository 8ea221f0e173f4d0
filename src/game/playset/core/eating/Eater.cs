using DezoCore.Depth;
using DezoPlayset.Proximity;

namespace DezoPlayset.Eating;

/// <summary>A mouth that eats pieces.</summary>
public interface IEater : IProximityPoint
{
    Layer? MouthLayer { get; }

    /// <summary>The layer in which the crumbs fly; without one there are none.</summary>
    Layer? SplatLayer { get; }

    void Eat(IEdible edible);
}

/// <summary>Stands on a mouth or above it, and hears of each meal.</summary>
public interface IEatObserver
{
    void OnDidEat(IEater eater, IEdible edible);
}

/// <summary>Finds the open mouths below it. They don't tell when they move, so it looks whenever somebody asks.</summary>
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

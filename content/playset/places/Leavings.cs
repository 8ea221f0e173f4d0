using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Pooping;
using DezoPlayset.Sockets;

namespace Content.Playset;

/// <summary>Lets whoever eats in some place give something back there, once the food is swallowed.</summary>
static class Leavings
{
    /// <param name="above">An object above all who eat there.</param>
    /// <param name="floor">The floor on which it comes down.</param>
    /// <param name="who">The animals that do it.</param>
    public static PoopDriver Add(SceneObject above, Socket place, FloorSegment floor, params ReadOnlySpan<string> who)
    {
        Author.Add<PoopingEatObserver>(above);
        // Animals that are there later bring a driver of their own, and the first one that is found counts.
        SceneObject on = Author.Object("gives back", above);
        on.Transform.SiblingIndex = 0;
        PoopDriver driver = Author.Add<PoopDriver>(on);
        (driver.Socket, driver.Delay) = (place, Mind.Chewing);
        driver.Dropper = Author.Add<Dropper>(on);
        driver.Dropper.GravityStrength = 0.015f;
        driver.Floorer = Author.Add<Floorer>(on);
        driver.Floorer.Floor = floor;
        driver.PoopingPieceList = Kinds.AddList(on, who);
        return driver;
    }

    /// <summary>Lets what animals leave behind depend on their food.</summary>
    /// <returns>The object that takes the mappings of <see cref="Kinds"/>.</returns>
    public static SceneObject AddMap(PoopDriver driver)
    {
        Author.Add<MapPieceSpawner>(driver.SceneObject);
        SceneObject map = Author.Object("leavings", driver.SceneObject);
        Author.Add<PieceSKUMap>(map);
        return map;
    }
}

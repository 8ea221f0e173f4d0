using DezoPlayset.Core;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace Content.Playset;

/// <summary>Places where one thing becomes another.</summary>
static class Swaps
{
    /// <param name="works">The object that does the work. What it takes in lies on a place below it, which bounces a little.</param>
    /// <param name="delay">In seconds.</param>
    /// <param name="input">Heard when something goes in; the output is heard when something comes out.</param>
    public static MapPieceSpawnerDriver Add(SceneObject works, Vector2 place, float delay, SceneObject? input, SceneObject output)
    {
        // Whatever lies in the place may bring a map of its own. This one comes before it, and the first that is found counts.
        Author.Add<PieceSKUMap>(Author.Object("what becomes of what", works));
        SceneObject at = PlaysetStage.AddLayer("place", works, place);
        Author.Add<Moveable>(at);
        Stacks.AddPlace(at);
        Author.Add<Sprouting>(at);
        Author.Add<DetachOnPluck>(at).Distance = 0.25f;
        Author.Add<SnappingForce>(works).ForceClamp = 0.02f;
        Author.Add<MapPieceSpawner>(works).Mode = MapPieceSpawner.Modes.Cycle;
        MapPieceSpawnerDriver machine = Author.Add<MapPieceSpawnerDriver>(works);
        machine.Mass = 1;
        machine.SpringStiffness = 0.06f;
        machine.SpringDamping = 0.2f;
        machine.Delay = delay;
        (machine.InputAudio, machine.OutputAudio) = (input, output);
        return machine;
    }

    /// <summary>The object of a machine that takes the mappings of <see cref="Kinds"/>.</summary>
    public static SceneObject MapOf(MapPieceSpawnerDriver machine) => machine.FindBelow<PieceSKUMap>()!.SceneObject;
}

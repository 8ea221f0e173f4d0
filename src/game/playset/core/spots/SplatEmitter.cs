/*
 * Enters itself in the map of eaters above it while it is enabled, and answers each meal only by
 * announcing it.
 */
using DezoCore.Depth;
using DezoPlayset.Eating;

namespace DezoPlayset.Spots.Splats;

/// <summary>A place that eats without a mouth, and is always hungry.</summary>
public sealed partial class SplatEmitter : Component, IEater
{
    public Layer? MouthLayer => Layer;
    public Layer? SplatLayer => Layer;
    /// <summary>
    /// Follows the layer, or its own transform if none is found.
    /// </summary>
    public Vector2 Position => (Layer?.Transform ?? Transform).Position.AsVector2();

    [Find] partial Layer? Layer { get; }
    [FindAbove] partial EaterMap? Map { get; }

    public void Eat(IEdible edible) => EaterUtil.NotifyDidEat(this, edible);

    protected override void Enabled() => Map?.AddPoint(this);
    protected override void Disabled() => Map?.RemovePoint(this);
}

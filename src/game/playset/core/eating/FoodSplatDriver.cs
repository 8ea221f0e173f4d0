using DezoCore.Depth;
using DezoPlayset.Effects.Rain;

namespace DezoPlayset.Eating;

/// <summary>Lets crumbs in the colours of the food fly from a mouth, fall and shrink away. They stay as deep in the scene as the mouth is.</summary>
public sealed partial class FoodSplatDriver : Component
{
    const float SmallestScale = 0.01f;

    readonly List<(Raindrop Crumb, Layer Layer)> m_Splats = [];

    /// <summary>How many crumbs fly from a meal.</summary>
    [SceneData] public int Density { get; set; }

    /// <summary>How much of the way from the food to the mouth is added to the speed of each crumb.</summary>
    [SceneData] public float Directionality { get; set; }

    /// <summary>The speed of the crumbs in a step. They differ by the part of it that <see cref="ImpactDeviation"/> says.</summary>
    [SceneData] public float Impact { get; set; }
    [SceneData] public float ImpactDeviation { get; set; }

    /// <summary>How much chance there is in where the crumbs fly; 0 spreads them evenly.</summary>
    [SceneData] public float AngleDeviation { get; set; }

    [SceneData] public float GravityStrength { get; set; }

    /// <summary>
    /// How many steps it takes until the crumbs begin to shrink. Then each loses the part <see cref="Decay"/> of its size in a step.
    /// </summary>
    [SceneData] public int Hold { get; set; }
    [SceneData] public float Decay { get; set; }

    public Vector2 Gravity => new(0, -GravityStrength);

    /// <summary>The pool in which the crumbs wait. It switches itself off.</summary>
    [FindAnyBelow] public partial RaindropPool? Pool { get; }

    public void CreateBurst(IEater eater, IEdible edible)
    {
        for (int i = 0; i < Density; i++)
            CreateSplat(eater, edible, i);
    }

    public void CreateSplat(IEater? eater, IEdible? edible, int index)
    {
        if (eater.OrNull()?.SplatLayer is { } layer && edible.OrNull() is not null)
            CreateSplat(layer, index, eater!.Position, eater.Position - (edible!.Moveable?.Position ?? eater.Position), GetEdibleColor(edible, index));
    }

    /// <summary>Lets one crumb fly from the centre. The direction is the way from the food to the mouth.</summary>
    public void CreateSplat(Layer layer, int index, Vector2 center, Vector2 direction, Color color)
    {
        if (Pool?.Depool() is not { Moveable: { } moveable } crumb)
            return;
        float angle = (AngleDeviation * Chance.Range(-1f, 1f) + index) * MathF.Tau / Density;
        (float sin, float cos) = MathF.SinCos(angle);
        moveable.Transform.Position = new(center, layer.Transform.Position.Z);
        moveable.Velocity = Impact * (ImpactDeviation * Chance.Range(-1f, 1f) + 1) * new Vector2(cos, sin) + Directionality * direction;
        crumb.Colorer?.Color = color;
        m_Splats.Add((crumb, layer));
        crumb.UpdateRaindrop(Gravity);
    }

    public static Color GetEdibleColor(IEdible edible, int index) =>
        edible.EdibleColors is { Length: > 0 } colors ? colors[index % colors.Length] : Color.White;

    protected override void Update()
    {
        for (int i = m_Splats.Count - 1; i >= 0; i--)
        {
            (Raindrop crumb, Layer layer) = m_Splats[i];
            if (crumb.Exists() && UpdateSplat(crumb, layer))
                continue;
            m_Splats.RemoveAt(i);
            crumb.OrNull()?.Repool();
        }
    }

    /// <summary>Moves a crumb one step on; false once nothing is left of it.</summary>
    bool UpdateSplat(Raindrop crumb, Layer layer)
    {
        crumb.UpdateRaindrop(Gravity);
        if (layer.Exists())
            crumb.Transform.Position = crumb.Transform.Position with { Z = layer.Transform.Position.Z };
        if (crumb.FrameCount > Hold)
            crumb.Scale *= 1 - Decay;
        return crumb.Scale >= SmallestScale;
    }
}

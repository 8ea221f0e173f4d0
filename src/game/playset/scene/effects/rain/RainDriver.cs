using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Rain;

/// <summary>Steps the emitters and layers of rain below it; the emitters first, so that a drop falls in the frame in which it comes.</summary>
public sealed partial class RainDriver : SpotDriver
{
    RaindropEmitter[]? m_Emitters;
    RainLayer[]? m_Layers;

    /// <summary>
    /// How much of the scene, about its middle, it rains on. The emitters wander about there, wherever the view goes, so that no drop
    /// falls where the last one fell; without a width they stay where they are.
    /// </summary>
    [SceneData] public float Width { get; set; }

    /// <summary>How far they go in a step.</summary>
    [SceneData] public float Stride { get; set; }

    /// <summary>From 0 to 1: so many of the emitters are at work.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>On its object and below it, as they were at the first look.</summary>
    public IReadOnlyList<RaindropEmitter> Emitters => m_Emitters ??= FindAllBelow<RaindropEmitter>();
    public IReadOnlyList<RainLayer> Layers => m_Layers ??= FindAllBelow<RainLayer>();

    public override void UpdateDriver()
    {
        int busy = (int)MathF.Ceiling(Emitters.Count * Math.Clamp(Strength, 0, 1));
        for (int i = 0; i < busy; i++)
        {
            if (Emitters[i].OrNull() is not { } emitter)
                continue;
            Wander(emitter.Transform);
            emitter.UpdateEmitter();
        }
        for (int i = 0; i < Layers.Count; i++)
            Layers[i].OrNull()?.UpdateLayer();
    }

    void Wander(Transform emitter)
    {
        if (Width <= 0)
            return;
        Vector3 place = emitter.Position;
        float x = place.X + Stride;
        emitter.Position = place with { X = x - Width * MathF.Round(x / Width) };
    }
}

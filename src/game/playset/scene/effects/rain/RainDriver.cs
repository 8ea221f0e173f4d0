using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Rain;

/// <summary>Steps the emitters and layers of rain below it; the emitters first, so that a drop falls in the frame in which it comes.</summary>
public sealed partial class RainDriver : SpotDriver
{
    const float Margin = 3;

    RaindropEmitter[]? m_Emitters;
    RainLayer[]? m_Layers;

    /// <summary>
    /// The widest view for which there are emitters. On a narrower one fewer are at work. They wander about over what is seen, so that
    /// no drop falls where the last one fell; without a width they stay where they are.
    /// </summary>
    [SceneData] public float Width { get; set; }

    /// <summary>The part of the way across that the emitters go in a step.</summary>
    [SceneData] public float Stride { get; set; }

    /// <summary>How much it rains, from 0 to 1: so many of the emitters are at work.</summary>
    public float Strength { get; set; } = 1;

    /// <summary>The emitters on its object and below it, as they were at the first look.</summary>
    public IReadOnlyList<RaindropEmitter> Emitters => m_Emitters ??= FindAllBelow<RaindropEmitter>();
    public IReadOnlyList<RainLayer> Layers => m_Layers ??= FindAllBelow<RainLayer>();

    [FindMain] partial Camera? Camera { get; }

    /// <summary>How wide it rains: a little wider than is seen, for the edge that comes into view next.</summary>
    float WidthOfRain => Camera is { } camera ? Math.Min(Width, 2 * camera.OrthographicSize * camera.Aspect + Margin) : Width;

    public override void UpdateDriver()
    {
        float width = WidthOfRain, share = Width > 0 ? width / Width : 1;
        int busy = (int)MathF.Ceiling(Emitters.Count * share * Math.Clamp(Strength, 0, 1));
        for (int i = 0; i < busy; i++)
        {
            if (Emitters[i].OrNull() is not { } emitter)
                continue;
            if (width > 0)
                Wander(emitter.Transform, width);
            emitter.UpdateEmitter();
        }
        for (int i = 0; i < Layers.Count; i++)
            Layers[i].OrNull()?.UpdateLayer();
    }

    void Wander(Transform emitter, float width)
    {
        Vector3 place = emitter.Position;
        float x = place.X + Stride * width;
        emitter.Position = place with { X = x - width * MathF.Round(x / width) };
    }
}

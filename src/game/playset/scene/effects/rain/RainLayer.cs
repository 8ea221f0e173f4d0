using DezoPlayset.Audio;

namespace DezoPlayset.Effects.Rain;

/// <summary>
/// Rain at one distance. Drops fall to its ground, its own y 0, and burst there into smaller ones, which fly up and shrink away.
/// All of them go back to the pool from which they came.
/// </summary>
public sealed partial class RainLayer : Component
{
    const float SmallestScale = 0.01f;

    // Whoever hears of an impact may add drops; those come at the end and wait for the next step.
    readonly List<Raindrop> m_Drops = [], m_Splashes = [];

    /// <summary>Raised with the point in the scene where a drop has burst.</summary>
    public event Action<Vector2>? OnImpact;

    /// <summary>What a step adds to the speed downwards.</summary>
    [SceneData] internal float m_Gravity;

    /// <summary>How fast the splashes of a drop are at most, as a part of its own speed.</summary>
    [SceneData] public float SplashImpact { get; set; }

    /// <summary>Splashes for each drop.</summary>
    [SceneData] public int SplashDensity { get; set; }

    /// <summary>How far splashes fly apart, in degrees to either side.</summary>
    [SceneData] public int SplashSpread { get; set; }

    /// <summary>The largest part by which a splash is slower than others.</summary>
    [SceneData] public float SplashDeviation { get; set; }

    /// <summary>The part of its size that each splash loses in a step.</summary>
    [SceneData] public float SplashDecay { get; set; }

    /// <summary>What is heard once for each drop that bursts.</summary>
    [SceneData] public partial SceneObject? SplashAudio { get; set; }

    /// <summary>Whether drops burst on what stands in the rain, too, or fall behind it.</summary>
    [SceneData] public bool MeetsShelters { get; set; }

    public Vector2 Gravity => new(0, -m_Gravity);

    /// <summary>How many are still in the air, as drops or as splashes.</summary>
    public int Count => m_Drops.Count + m_Splashes.Count;

    internal float RandomSplashRotation => (Chance.Happens(0.5f) ? 1 : -1) * SplashSpread * Chance.Value * Angles.ToRadians;
    internal float RandomSplashAttenuation => 1 - SplashDeviation * Chance.Value;

    public void Add(Raindrop drop)
    {
        TakeIn(drop);
        m_Drops.Add(drop);
    }

    /// <summary>Lets drops and splashes fall for one step.</summary>
    public void UpdateLayer()
    {
        for (int i = m_Drops.Count - 1; i >= 0; i--)
        {
            Raindrop drop = m_Drops[i];
            if (drop.OrNull()?.Moveable is not { } moveable)
            {
                m_Drops.RemoveAt(i);
                continue;
            }
            drop.UpdateRaindrop(Gravity);
            RainShelter? shelter = MeetsShelters ? RainShelter.FindAt(moveable.Position) : null;
            if (shelter is null && moveable.LocalPosition.Y >= 0)
                continue;
            m_Drops.RemoveAt(i);
            Burst(drop, moveable.LocalPosition, moveable.LocalVelocity, shelter);
        }
        for (int i = m_Splashes.Count - 1; i >= 0; i--)
        {
            Raindrop splash = m_Splashes[i];
            if (splash.Exists() && UpdateSplash(splash))
                continue;
            m_Splashes.RemoveAt(i);
            splash.OrNull()?.Repool();
        }
    }

    /// <summary>Lets a splash fly and shrink for one step. Returns false once nothing is left of it.</summary>
    bool UpdateSplash(Raindrop splash)
    {
        splash.UpdateRaindrop(Gravity);
        splash.Scale *= 1 - SplashDecay;
        return splash.Scale >= SmallestScale;
    }

    void Burst(Raindrop drop, Vector2 place, Vector2 velocity, RainShelter? shelter)
    {
        // A drop bursts on the ground, however far into it its last step went.
        Vector2 point = shelter is null ? place with { Y = 0 } : place;
        (Stagehand.Color color, RaindropPool? pool) = (drop.Colorer?.Color ?? Stagehand.Color.White, drop.Pool as RaindropPool);
        drop.Repool();
        for (int i = 0; i < SplashDensity && pool?.Depool() is { } splash; i++)
            Add(splash, color, point, velocity);
        AudioUtil.PlayAudio(SplashAudio);
        Vector2 scenePoint = Transform.ToScenePoint(point.AsVector3()).AsVector2();
        shelter?.NotifyHit(scenePoint);
        OnImpact?.Invoke(scenePoint);
    }

    void Add(Raindrop splash, Stagehand.Color color, Vector2 point, Vector2 velocity)
    {
        TakeIn(splash);
        splash.Colorer?.Color = color;
        if (splash.Moveable is { } moveable)
        {
            moveable.LocalVelocity = Vector2.Transform(-SplashImpact * velocity, Matrix3x2.CreateRotation(RandomSplashRotation)) * RandomSplashAttenuation;
            moveable.LocalPosition = point;
        }
        m_Splashes.Add(splash);
        UpdateSplash(splash);
    }

    void TakeIn(Raindrop drop)
    {
        drop.Moveable?.SetParent(Transform);
        drop.Transform.LocalPosition = drop.Transform.LocalPosition with { Z = 0 };
    }
}

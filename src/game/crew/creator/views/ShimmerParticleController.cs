/*
 * Keeps a queue of sparkles that wait and a list of places, and brings the two together. Init
 * makes the sparkles and collects the places; after that Update counts time while IsPlaying is
 * set, and calls SpawnParticle whenever a random delay has passed. A shown sparkle is out of the
 * queue until its OnParticleHidden event brings it back through PoolParticle, so the queue's
 * length limits how many shine at once. Burst takes from the same queue by a routine of its own,
 * whether IsPlaying is set or not.
 */
using System.Collections;
using DezoUtils;

namespace DezoCrew.Creator.Views;

/// <summary>Lets sparkles appear in places that were marked for them: now and then, or several in a row.</summary>
public sealed partial class ShimmerParticleController : Component
{
    readonly Queue<ShimmerParticle> m_ParticlePool = [];
    readonly List<Transform> m_StoredPositions = [];
    RandomArrayIndex? m_StoredPositionIndices;
    Routine? m_Burst;
    float m_CurrentDelay;
    float m_Tracker;
    bool m_IsInitialized;
    /// <summary>
    /// Outlives Cleanup, unlike m_IsInitialized, so switching the component off and on doesn't make
    /// the sparkles again.
    /// </summary>
    bool m_HasPool;

    /// <summary>Where the sparkles wait.</summary>
    [SceneData] public partial Transform? ParticleParent { get; set; }

    /// <summary>The parent of the places where sparkles appear.</summary>
    [SceneData] public partial Transform? PositionParent { get; set; }
    [SceneData] public List<ShimmerParticle?> ParticleTemplates { get; set; } = [];

    /// <summary>Half the number of sparkles that are made.</summary>
    [SceneData] public int NumberOfParticles { get; set; }

    /// <summary>The shortest and the longest time between two sparkles, in seconds.</summary>
    [SceneData] public Vector2 DelayBetweenParticles { get; set; }
    [SceneData] public bool PlayOnEnable { get; set; } = true;

    public bool IsPlaying { get; private set; }

    public void Init()
    {
        if (m_IsInitialized)
            return;
        if (!m_HasPool)
            BuildPool();
        foreach (Transform place in PositionParent?.Children ?? [])
        {
            // Init runs again after a Cleanup, which leaves the list as it was; a place listed
            // twice would get more than its share.
            if (!m_StoredPositions.Contains(place))
                m_StoredPositions.Add(place);
        }
        m_StoredPositionIndices = new(m_StoredPositions.Count);
        SetDelay();
        m_IsInitialized = true;
    }

    public void StartParticles() => IsPlaying = true;

    /// <summary>Lets no more sparkles appear by themselves. Those that shine already finish.</summary>
    public void StopParticles() => IsPlaying = false;

    public void SetDelay() => m_CurrentDelay = Chance.Range(DelayBetweenParticles.X, DelayBetweenParticles.Y);

    /// <summary>Lets several sparkles appear in a row, no more than there are places. While one burst goes on, no other begins.</summary>
    public void Burst(int burstSize, float timeBetweenParticles)
    {
        // With 3 places, a burst of 5 shows at most 3 sparkles, with two pauses between them.
        if (m_Burst is null or { HasEnded: true })
            m_Burst = StartRoutine(SpawnBurst(Math.Min(burstSize, m_StoredPositions.Count), timeBetweenParticles));
    }

    public void SpawnParticle()
    {
        if (m_StoredPositionIndices is not { } places || m_StoredPositions.Count == 0 || !m_ParticlePool.TryDequeue(out ShimmerParticle? particle))
            return;
        // A place may have been destroyed since Init. The sparkle has left the queue by then, so
        // it has to be put back or it would be lost.
        if (m_StoredPositions[places.Advance()].OrNull() is { } place)
            particle.ShowParticle(place);
        else
            PoolParticle(particle);
    }

    public void PoolParticle(ShimmerParticle particle)
    {
        // A sparkle queued twice could be taken again while it shines, and would jump to another
        // place.
        if (!m_ParticlePool.Contains(particle))
            m_ParticlePool.Enqueue(particle);
    }

    public void Cleanup()
    {
        m_IsInitialized = false;
        IsPlaying = false;
        m_Burst = null;
    }

    protected override void Enabled()
    {
        if (!PlayOnEnable)
            return;
        Init();
        StartParticles();
    }

    protected override void Disabled() => Cleanup();

    protected override void Update()
    {
        if (!m_IsInitialized || !IsPlaying)
            return;
        m_Tracker += Clock.Delta;
        if (m_Tracker <= m_CurrentDelay)
            return;
        SetDelay();
        SpawnParticle();
        m_Tracker = 0;
    }

    void BuildPool()
    {
        ShimmerParticle[] templates = [.. ParticleTemplates.Where(static template => template.Exists())!];
        // Without templates this stays false, which keeps the loop from dividing by zero and lets
        // a later Init try again.
        m_HasPool = templates.Length > 0;
        for (int i = 0; i < 2 * NumberOfParticles && m_HasPool; i++)
        {
            // With NumberOfParticles 3 and two templates, six copies are made, three of each in
            // turn.
            ShimmerParticle template = templates[i % templates.Length], particle = template.Copy(ParticleParent?.SceneObject);
            (particle.Transform.Position, particle.Transform.Rotation) = (Vector3.Zero, Quaternion.Identity);
            particle.Name = $"{template.Name}_{i:00}";
            particle.SceneObject.IsLeftOutOfCopies = true;
            particle.Init();
            particle.HideParticle();
            m_ParticlePool.Enqueue(particle);
            // Subscribed only after the first HideParticle, whose event would otherwise queue the
            // sparkle as well.
            particle.OnParticleHidden += PoolParticle;
        }
    }

    IEnumerator SpawnBurst(int count, float timeBetweenParticles)
    {
        for (int i = 0; i < count; i++)
        {
            if (i > 0)
                yield return Wait.Seconds(timeBetweenParticles);
            SpawnParticle();
        }
        m_Burst = null;
    }
}

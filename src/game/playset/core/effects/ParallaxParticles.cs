using DezoCore.Depth;
using DezoPlayset.Parallax;
using DezoPlayset.Sockets;

namespace DezoPlayset.Effects;

/// <summary>
/// Plays a copy of a particle system in the layer of its object. The particles slide with the scenery there. When a piece comes into
/// another socket, its effect goes along; the particles that it has left behind die where they are.
/// </summary>
public sealed partial class ParallaxParticles : Component
{
    readonly List<ParticleSystem> m_SubEmitters = [];
    ParallaxTransform? m_Node;
    Vector2 m_PreviousParallaxPosition;

    /// <summary>The template of which a copy is played.</summary>
    [SceneData] public partial ParticleSystem? ParticleSystem { get; set; }

    /// <summary>What the particles slide with where there is no scenery above the object.</summary>
    [SceneData] public partial ParallaxTransform? DefaultParallaxSpace { get; set; }

    /// <summary>The piece to which it belongs.</summary>
    [SceneData] public partial Socketable? Socketable { get; set; }

    /// <summary>Whether the particles of the systems below the template stay in the scene, and only slide sideways with the scenery.</summary>
    [SceneData] public bool FixSubEmitterParallax { get; set; }

    /// <summary>The copy that was begun last; none once its particles have died.</summary>
    public ParticleSystem? CurrentSystem { get => field.OrNull(); private set; }

    public void Play()
    {
        Stop();
        CurrentSystem = NewParticles();
        CurrentSystem?.Play();
    }

    /// <summary>Ends the effect. The living particles finish.</summary>
    public void Stop() => CurrentSystem?.Stop();

    public void Pause() => CurrentSystem?.Pause();

    /// <summary>Makes a copy of the template in its place, which doesn't play yet.</summary>
    public ParticleSystem? NewParticles()
    {
        if (!CanBegin)
            return null;
        if (ParticleSystem is not { } template)
            return Warn($"Trying to instantiate a null Parallax Particle system on {Name}.");
        if (template.Find<Layer>() is null)
            return Warn("Particle object must have a layer!");
        if (Find<Layer>() is null)
            return Warn("Particles' parent must have a layer!");

        ParticleSystem system = template.CopyOffStage();
        system.Name = $"Particle : {Name}";
        system.Transform.LocalPosition = Vector3.Zero;
        ParallaxTransform? node = FindAbove<ParallaxTransform>();
        foreach (ParticleSystem each in AllOf(system))
        {
            each.Space = ParticleSpace.Custom;
            each.CustomSpace = (node ?? DefaultParallaxSpace)?.Transform ?? Transform;
            each.PlaysOnWake = false;
        }
        if (FixSubEmitterParallax && node is not null)
            FixSubEmitters(system, node);
        system.SceneObject.Add<WaitAndDestroyParticleSystem>();
        system.Find<Layer>()!.OnDepthDidChange += layer => SetDepth(system, layer.Transform);
        // Below this object, its layer takes the foremost place.
        system.Transform.SetParent(Transform, keepScenePosition: false);
        return system;
    }

    /// <summary>Brings the living particles to the depth of the object.</summary>
    public static void SetDepth(ParticleSystem? system, Transform? transform)
    {
        if (!system.Exists() || transform is null || system.CustomSpace is not { } space)
            return;
        float depth = transform.Position.Z - space.Position.Z;
        foreach (ref Particle particle in system.Living)
            particle.Position.Z = depth;
    }

    /// <summary>Moves the particles of a system that stays in the scene sideways, as far as the scenery has slid since the last time.</summary>
    public void FixParticlesParallax(ParticleSystem? system, ParallaxTransform? node)
    {
        if (!system.Exists() || !node.Exists())
            return;
        float way = node.Position.X - m_PreviousParallaxPosition.X;
        foreach (ref Particle particle in system.Living)
            particle.Position.X += way;
    }

    protected override void Disabled() => LeaveNode();

    static ParticleSystem[] AllOf(ParticleSystem system) => system.FindAllBelow<ParticleSystem>(includeInactive: true);

    ParticleSystem? Warn(string text)
    {
        Log.Warning(text, this);
        return null;
    }

    void FixSubEmitters(ParticleSystem system, ParallaxTransform node)
    {
        LeaveNode();
        m_Node = node;
        node.OnDidParallax += OnDidParallax;
        m_PreviousParallaxPosition = node.Position;
        m_SubEmitters.RemoveAll(static emitter => !emitter.Exists());
        foreach (ParticleSystem each in AllOf(system))
        {
            if (each == system)
                continue;
            each.Space = ParticleSpace.Scene;
            m_SubEmitters.Add(each);
        }
    }

    void LeaveNode()
    {
        m_Node.OrNull()?.OnDidParallax -= OnDidParallax;
        m_Node = null;
    }

    void OnDidParallax(ParallaxTransform node)
    {
        foreach (ParticleSystem emitter in m_SubEmitters)
            FixParticlesParallax(emitter, node);
        m_PreviousParallaxPosition = node.Position;
    }

    [ListensTo(nameof(Socketable), nameof(Socketable.OnDidDetach))]
    void OnUnsocketed(Socket socket, Socketable piece)
    {
        if (CurrentSystem is not { } system)
            return;
        system.Transform.SetParent(socket.Transform);
        socket.Layer?.Add(system.Find<Layer>()!);
    }

    [ListensTo(nameof(Socketable), nameof(Socketable.OnDidAttach))]
    void OnSocketed(Socket socket, Socketable piece)
    {
        if (CurrentSystem is not { IsEmitting: true } old || old.Duration <= old.Time || NewParticles() is not { } system)
            return;
        CurrentSystem = system;
        system.Play();
        // Each goes on where the old one was, so that no burst comes twice.
        ParticleSystem[] before = AllOf(old), after = AllOf(system);
        for (int i = 0; i < Math.Min(before.Length, after.Length); i++)
            after[i].Time = before[i].Time;
        old.Stop();
    }
}

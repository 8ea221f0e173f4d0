using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>Winds up a spring while the vehicle goes on, and lets it jump up with a puff.</summary>
public sealed partial class VehiclePipeDriver : Component
{
    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>What comes out of the pipe.</summary>
    [SceneData] public partial ParticleSystem? Smoke { get; set; }

    /// <summary>How long after the jump the puff is heard, in seconds.</summary>
    [SceneData] public float AudioDelay { get; set; }

    /// <summary>How many rounds there are for each scene unit that the vehicle goes, either way. At the end of each, the pipe puffs.</summary>
    [SceneData] public float Freq { get; set; }

    /// <summary>How far the spring is wound up at the end of a round.</summary>
    [SceneData] public float WindupDist { get; set; }

    [FindBelow] public partial StretchSpring? Spring { get; }
    public Stretchable? Stretchable => Spring?.Stretchable;

    /// <summary>The part of the round that has passed.</summary>
    public float Phase
    {
        get;
        set
        {
            field = value - MathF.Floor(value);
            if (field != value)
                Fire();
        }
    }

    /// <summary>The seconds until the sound comes; from 0 down, none is to come.</summary>
    public float TimeUntilAudio { get; private set; }

    /// <summary>Winds up the spring for one step of a vehicle that moves like this.</summary>
    public void UpdatePipe(Vector2 velocity)
    {
        Spring?.RestOffset = -WindupDist * MathF.Pow(Phase, 4);
        Phase += Math.Abs(velocity.X) * Freq;
        if (TimeUntilAudio <= 0)
            return;
        TimeUntilAudio -= Clock.FixedDelta;
        if (TimeUntilAudio <= 0)
            PlayAudio();
    }

    public void Fire()
    {
        Smoke?.Play();
        if (AudioDelay > 0)
            TimeUntilAudio = AudioDelay;
        else
            PlayAudio();
    }

    public void PlayAudio() => AudioUtil.PlayAudio(Audio);
}

/// <summary>
/// Lets what lies on a pipe hop: it is lifted by the pipe and goes sideways with it, but comes down by its own weight.
/// </summary>
public sealed partial class VehiclePipeSocketAnchor : Component
{
    /// <summary>Raised after each step in which it lies on the pipe.</summary>
    public event Action<VehiclePipeSocketAnchor>? OnDidApplyAnchor;

    [SceneData] public partial IDock? Dock { get; set; }

    /// <summary>What a step adds to the speed downwards.</summary>
    [SceneData] internal float m_Gravity;

    [Find] public partial Moveable? Moveable { get; }

    public Vector2 Gravity => new(0, -m_Gravity);

    /// <summary>Where the thing lies on the pipe, seen from the pipe.</summary>
    public Vector2 AnchorPoint { get; set; }

    /// <summary>Takes the place where the thing is now for the one where it lies on the pipe.</summary>
    public void RefreshAnchorPoint()
    {
        if (Dock is { } dock && Moveable is { } moveable)
            AnchorPoint = dock.Transform.ToLocalPoint(moveable.Position.AsVector3()).AsVector2();
    }

    /// <summary>Lets it hop, or lie on the pipe, for one step.</summary>
    public void ApplyAnchor()
    {
        if (Dock is not { } dock || Moveable is not { } moveable)
            return;
        Vector2 place = moveable.Position, anchor = dock.Transform.ToScenePoint(AnchorPoint.AsVector3()).AsVector2();
        float y = Math.Max(anchor.Y, (place + moveable.Velocity + Gravity).Y);
        moveable.Velocity = new Vector2(anchor.X, y) - place;
        moveable.ApplyVelocity();
        if (y - anchor.Y <= m_Gravity)
            OnDidApplyAnchor?.Invoke(this);
    }

    protected override void Enabled() => RefreshAnchorPoint();

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(IDock dock) => ApplyAnchor();
}

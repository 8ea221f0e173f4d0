using DezoPlayset.Audio;
using DezoPlayset.Core;

namespace DezoPlayset.Effects.Fire;

/// <summary>A fire that can be lit and put out. It grows and shrinks on a spring, and whatever hits it makes it smaller.</summary>
public sealed partial class Fire : Component
{
    FireFlameDriver[]? m_Flames;

    [SceneData] public bool StartEnabled { get; set; }
    [SceneData] public float Stiffness { get; set; }

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>How hard the target is pushed upwards when the fire is lit.</summary>
    [SceneData] public float ForceScalar { get; set; }
    [SceneData] public partial IForceable? Target { get; set; }
    [SceneData] public partial ParticleSystem? IgniteParticles { get; set; }

    /// <summary>The steam, which comes from where something wet has hit the fire.</summary>
    [SceneData] public partial ParticleSystem? SteamParticles { get; set; }
    [SceneData] public ParticleSystem?[] ExtinguishedParticles { get; set; } = [];
    [SceneData] public partial SceneObject? IgniteAudio { get; set; }
    [SceneData] public partial SceneObject? ExtinguishAudio { get; set; }
    [SceneData] public partial MusicOnEnable? LoopAudio { get; set; }

    /// <summary>How loud the loop is while the fire burns, as a part of the volume that it was authored with.</summary>
    [SceneData] public float MaxLoopVolume { get; set; } = 1;

    /// <summary>The distance from the origin up to which lighting the fire and putting it out are heard in full.</summary>
    [SceneData] public float AudioRolloffDistance { get; set; } = 5;

    /// <summary>Where the listener is; only x counts.</summary>
    [SceneData] public Vector2 AudioRolloffOrigin { get; set; }

    [Find] public partial Moveable? Moveable { get; }

    /// <summary>The flames below it, as they were at the first look.</summary>
    public IReadOnlyList<FireFlameDriver> Flames => m_Flames ??= FindAllBelow<FireFlameDriver>();

    public bool Ignited { get; private set; }

    /// <summary>The change of size in a step.</summary>
    public float Velocity { get; set; }

    public float Scale { get => Transform.LocalScale.X; set => Transform.LocalScale = new(Math.Max(0, value), Math.Max(0, value), 1); }

    /// <summary>The size that it grows or shrinks to, from 0 to 1.</summary>
    public float RestingScale { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Lets the fire change its size for one step, and its flames wave.</summary>
    public void UpdateFire()
    {
        Velocity = Velocity * (1 - Damping) + Stiffness * (RestingScale - Scale);
        Scale += Velocity;
        for (int i = 0; i < Flames.Count; i++)
            Flames[i].OrNull()?.UpdateFlame();
    }

    /// <summary>Lights the fire. All that is seen and heard comes again when it burns already.</summary>
    public void IgniteFire()
    {
        foreach (FireFlameDriver flame in Flames)
            flame.OrNull()?.Rotatable?.AngularVelocity = 0;
        Rest(1);
        Target?.ApplyForce(new(0, ForceScalar));
        IgniteParticles?.Play();
        PlayAudio(IgniteAudio);
        SetLoopVolume(MaxLoopVolume);
        Ignited = true;
    }

    public void ExtinguishFire()
    {
        if (!Ignited)
            return;
        Rest(0);
        foreach (ParticleSystem? particles in ExtinguishedParticles)
            particles.OrNull()?.Play();
        PlayAudio(ExtinguishAudio);
        SetLoopVolume(0);
        Ignited = false;
    }

    /// <summary>Makes the fire smaller when something hits it. However small that makes it, it burns on until it is put out.</summary>
    public void OnCollision(float amount)
    {
        RestingScale -= amount;
        Velocity = 0;
    }

    public void PlaySteamParticles(Vector2 point)
    {
        if (SteamParticles is not { } steam)
            return;
        steam.Transform.Position = new(point, steam.Transform.Position.Z);
        steam.Play();
        IgniteParticles?.Play();
    }

    /// <summary>Gives the fire a size at once.</summary>
    public void SetScale(float scale) => (Scale, Velocity) = (scale, 0);

    public void ApplyImpulseToTarget(Vector2 direction) => Target?.ApplyForce(direction * ForceScalar);

    /// <summary>Plays a sound: the farther away from the listener the fire is, the softer.</summary>
    public void PlayAudio(SceneObject? audio) =>
        AudioUtil.PlayAudio(audio, AudioUtil.LoudnessAt(Moveable?.Position.X ?? 0, AudioRolloffOrigin, AudioRolloffDistance));

    public void SetLoopVolume(float volume) => LoopAudio?.Loudness = volume;

    /// <summary>Lights the fire or puts it out, without all that is seen and heard when somebody does that.</summary>
    public void SetBurning(bool isBurning)
    {
        Rest(isBurning ? 1 : 0);
        SetLoopVolume(isBurning ? MaxLoopVolume : 0);
        Ignited = isBurning;
    }

    protected override void Enabled() => SetBurning(StartEnabled);

    void Rest(float scale) => (RestingScale, Velocity) = (scale, 0);
}

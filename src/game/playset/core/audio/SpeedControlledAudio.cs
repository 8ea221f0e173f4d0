using DezoAudio;
using DezoPlayset.Core;
using DezoUtils;

namespace DezoPlayset.Audio;

/// <summary>A sound without end that follows a body: its speed decides how loud and how high it is.</summary>
public abstract partial class SpeedControlledAudio : Component
{
    AudioPlayer? m_AudioPlayer;

    [SceneData] public partial SceneObject? Audio { get; set; }
    [SceneData] public partial Rotatable? Rotatable { get; set; }

    // Up to the least speed, in scene units a step, it has the least volume and pitch; from the greatest on, the greatest.
    [SceneData] public float MinSpeed { get; set; }
    [SceneData] public float MaxSpeed { get; set; }

    /// <summary>The volume at the least speed, as a part of the one that its author gave the sound.</summary>
    [SceneData] public float MinVolume { get; set; }
    [SceneData] public float MaxVolume { get; set; }

    /// <summary>The part of the way to its new volume that the sound goes in a frame.</summary>
    [SceneData] public float VolumeResponse { get; set; }

    /// <summary>The distance to the left or right of the origin up to which the sound keeps its full volume, in scene units.</summary>
    [SceneData] public float VolumeFalloffDistance { get; set; }
    [SceneData] public Vector2 VolumeFalloffOrigin { get; set; }

    [SceneData] public float MinPitch { get; set; }
    [SceneData] public float MaxPitch { get; set; }
    [SceneData] public float PitchResponse { get; set; }

    /// <summary>The volume that its author gave the sound.</summary>
    public float BaseVolume { get; private set; }

    /// <summary>The voice of the sound. It begins when it is first asked for, in silence, and anew when it has been lost.</summary>
    public AudioPlayer? AudioPlayer
    {
        get
        {
            if (!m_AudioPlayer.Exists())
                CreateAudioPlayer();
            return m_AudioPlayer;
        }
    }

    public void CreateAudioPlayer()
    {
        m_AudioPlayer = AudioUtil.PlayAudio(Audio, 1);
        BaseVolume = m_AudioPlayer?.Volume ?? 0;
        if (m_AudioPlayer is { } voice)
            (voice.Source.Loops, voice.Volume) = (true, 0);
    }

    public void UpdateAudio()
    {
        if (!HasBody || AudioPlayer is not { } voice)
            return;
        float part = MathUtil.PartOf(Speed - MinSpeed, MaxSpeed - MinSpeed);
        float volume = BaseVolume * float.Lerp(MinVolume, MaxVolume, part) * AudioUtil.LoudnessAt(X, VolumeFalloffOrigin, VolumeFalloffDistance);
        voice.Volume += VolumeResponse * (volume - voice.Volume);
        voice.Source.Pitch += PitchResponse * (float.Lerp(MinPitch, MaxPitch, part) - voice.Source.Pitch);
    }

    private protected abstract bool HasBody { get; }
    private protected abstract float Speed { get; }

    /// <summary>The x in the scene from which the sound comes.</summary>
    private protected abstract float X { get; }

    protected override void Update() => UpdateAudio();

    /// <summary>Silences the sound: what isn't there any more isn't heard, however fast it was.</summary>
    protected override void Disabled() => m_AudioPlayer.OrNull()?.Volume = 0;

    protected override void Reset()
    {
        MaxSpeed = 1;
        MaxVolume = 1;
        VolumeResponse = 0.3f;
        MinPitch = 1;
        MaxPitch = 1;
        PitchResponse = 0.3f;
    }
}

/// <summary>A sound without end that follows a body that moves, one that turns, or both together.</summary>
public sealed partial class MotionControlledAudio : SpeedControlledAudio
{
    [SceneData] public partial Moveable? Moveable { get; set; }

    private protected override bool HasBody => Moveable is not null || Rotatable is not null;
    private protected override float Speed => (Moveable?.Velocity.Length() ?? 0) + (Rotatable?.LinearVelocity.Length() ?? 0);
    private protected override float X => (Moveable?.Position ?? Rotatable?.Position ?? default).X;
}

/// <summary>A sound without end that follows the end point of a body that turns.</summary>
public sealed class RotationControlledAudio : SpeedControlledAudio
{
    private protected override bool HasBody => Rotatable is not null;
    private protected override float Speed => Rotatable?.LinearVelocity.Length() ?? 0;
    private protected override float X => Rotatable?.Position.X ?? 0;
}

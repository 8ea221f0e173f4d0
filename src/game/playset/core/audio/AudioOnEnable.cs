using DezoAudio;

namespace DezoPlayset.Audio;

/// <summary>Plays a sound whenever it is switched on again; being there from the beginning makes no sound.</summary>
public sealed partial class AudioOnEnable : Component
{
    static readonly PerSession<bool> s_IsEnabled = new();

    /// <summary>Whether components of this kind may play their sounds. The playset's controller sets it.</summary>
    public static new bool IsEnabled { get => s_IsEnabled.Value; set => s_IsEnabled.Value = value; }

    [SceneData] public partial SceneObject? Audio { get; set; }
    [SceneData] public bool StopOnDisable { get; set; }

    /// <summary>Whether the sound plays when the component is switched on the next time.</summary>
    public bool IsArmed { get; set; }

    /// <summary>The voice of the last sound.</summary>
    public AudioPlayer? AudioPlayer { get => field.OrNull(); set; }

    public void PlayAudio(SceneObject? audio) => AudioPlayer = AudioUtil.PlayAudio(audio, 1);

    protected override void Enabled()
    {
        if (!IsEnabled || !IsArmed)
            return;
        IsArmed = false;
        PlayAudio(Audio);
    }

    protected override void Disabled()
    {
        if (StopOnDisable)
            AudioPlayer?.Stop();
        IsArmed = true;
    }
}

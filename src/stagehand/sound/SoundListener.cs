namespace Stagehand;

/// <summary>The ear of the scene. Sources that ask for it are quieter the farther they are from it, and come from their side.</summary>
public sealed partial class SoundListener : Component
{
    /// <summary>The volume of all sound, 0 to 1.</summary>
    public static float Volume
    {
        get => Session.Current.Sound.Volume;
        set => Session.Current.Sound.Volume = value;
    }

    /// <summary>How many sounds that end by themselves are heard at once. When there are more, the oldest that gives way fades out.</summary>
    public static int MostOneShots
    {
        get => Session.Current.Sound.MostOneShots;
        set => Session.Current.Sound.MostOneShots = value;
    }

    /// <summary>Whether all sound stands still where it is; it goes on from there afterwards.</summary>
    public static bool IsPaused
    {
        get => Session.Current.Sound.IsPaused;
        set => Session.Current.Sound.IsPaused = value;
    }

    protected override void Enabled() => Session.Current.Sound.Add(this);
    protected override void Disabled() => Session.Current.Sound.Remove(this);
}

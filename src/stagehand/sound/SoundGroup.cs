namespace Stagehand;

/// <summary>Makes all sources on its object and below it quieter, also those that begin later. None of them knows, so whoever leaves the group is as loud as ever.</summary>
public sealed partial class SoundGroup : Component
{
    /// <summary>The volume of the group, from 0 to 1.</summary>
    [SceneData] public float Volume { get; set => field = SoundDesk.ClampVolume(value); } = 1;

    protected override void Enabled() => Session.Current.Sound.Add(this);
    protected override void Disabled() => Session.Current.Sound.Remove(this);
}

namespace DezoAudio;

/// <summary>Speaks for all sound.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoAudio;

/// <summary>Speaks for the module that holds all sound.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

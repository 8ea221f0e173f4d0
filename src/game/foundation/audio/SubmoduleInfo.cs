namespace DezoAudio;

/// <summary>Describes the module that holds all sound.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

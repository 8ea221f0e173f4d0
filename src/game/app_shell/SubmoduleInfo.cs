namespace DezoApp;

/// <summary>Describes the shell among the modules of the game.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

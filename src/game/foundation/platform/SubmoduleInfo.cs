namespace DezoPlatform;

/// <summary>Speaks for what the game knows of its device and its edition.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

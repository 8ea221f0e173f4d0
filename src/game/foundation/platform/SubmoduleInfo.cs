namespace DezoPlatform;

/// <summary>Describes the module that knows the game's device and edition.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

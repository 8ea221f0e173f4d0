namespace DezoBuild;

/// <summary>Describes the module that delivers the game's content.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

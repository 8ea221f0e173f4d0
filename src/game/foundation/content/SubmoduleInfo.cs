namespace DezoBuild;

/// <summary>Speaks for the module that delivers the game's content.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

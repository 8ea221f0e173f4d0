namespace DezoBuild;

/// <summary>Speaks for how the game's content is delivered.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

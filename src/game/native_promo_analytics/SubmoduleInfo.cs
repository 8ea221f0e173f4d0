namespace DezoBiz;

/// <summary>Describes what the game has to do with its maker's other titles, among the modules of the game.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

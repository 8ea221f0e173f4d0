namespace DezoBiz;

/// <summary>Describes the module for the other titles of the game's maker.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

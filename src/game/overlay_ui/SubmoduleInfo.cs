namespace DezoStore;

/// <summary>Describes the layer over the scenes among the modules of the game.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoStore;

/// <summary>Describes the module that holds the layer over the scenes.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoCore;

/// <summary>Describes the module that all others stand on.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

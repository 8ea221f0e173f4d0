namespace DezoCore;

/// <summary>Speaks for the ground that the other modules stand on.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

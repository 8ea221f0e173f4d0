namespace DezoLayout;

/// <summary>Speaks for the module that lays out scenes on screens of every shape.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoLayout;

/// <summary>Describes the module that lays out scenes on screens of every shape.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoLayout;

/// <summary>Speaks for the layout of scenes on screens of every shape.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

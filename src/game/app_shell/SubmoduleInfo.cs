namespace DezoApp;

/// <summary>Describes the module that holds the shell.</summary>
public sealed partial class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

namespace DezoUtils;

/// <summary>Speaks for the module with the small tools that everything uses.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

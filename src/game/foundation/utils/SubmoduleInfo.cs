namespace DezoUtils;

/// <summary>Describes the module with the small tools that everything uses.</summary>
public sealed class SubmoduleInfo : DezoCore.Submodules.SubmoduleInfo;

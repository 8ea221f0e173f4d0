namespace DezoCore.Submodules;

/// <summary>
/// Speaks for a module: it knows the module's name and folder. Each class that derives from it has its own entry in
/// <see cref="SubmoduleMap"/>.
/// </summary>
public partial class SubmoduleInfo : DataAsset
{
    public string? SubmoduleName => SubmoduleMap.GetSubmoduleName(GetType());

    /// <summary>The folder that holds the module's scenes and assets.</summary>
    public string? SubmodulePath => SubmoduleMap.GetSubmodulePath(GetType());
}

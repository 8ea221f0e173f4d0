namespace DezoCore.Submodules;

/// <summary>Describes a module of the game: its name and its folder. Each class that derives from it has its own entry in <see cref="SubmoduleMap"/>.</summary>
public partial class SubmoduleInfo : DataAsset
{
    public string? SubmoduleName => SubmoduleMap.GetSubmoduleName(GetType());

    /// <summary>The folder that holds the module's scenes and assets.</summary>
    public string? SubmodulePath => SubmoduleMap.GetSubmodulePath(GetType());
}

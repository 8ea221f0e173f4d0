namespace DezoPlatform;

/// <summary>The app's project at the cloud services that it uses.</summary>
public sealed partial class CloudProjectOptions : DataAsset
{
    [SceneData] public string ProjectId { get; internal set; } = "";
    [SceneData] public string ProjectName { get; internal set; } = "";

    /// <summary>The project of the product as it is sold.</summary>
    public static CloudProjectOptions? Current => PlatformSettingsMultiplexer.Instance?.GetTemplate()?.Find<ProductInfo>()?.CloudProjectOptions.OrNull();

    /// <summary>Says in the log which project it is, or what is wrong with it.</summary>
    public static bool Validate()
    {
        string? error = "no options are set";
        if (Current is { } options && options.IsValid(out error))
        {
            Log.Info($"[{nameof(CloudProjectOptions)}] Project: {options.ProjectName} - {options.ProjectId}");
            return true;
        }
        Log.Warning($"[{nameof(CloudProjectOptions)}] Validate failed: {error}.");
        return false;
    }

    public bool IsValid(out string? error) => IsValidProjectId(ProjectId, out error) && IsValidProjectName(ProjectName, out error);

    public static bool IsValidProjectId(string? id, out string? error) => IsFilled(id, out error);
    public static bool IsValidProjectName(string? name, out string? error) => IsFilled(name, out error);

    static bool IsFilled(string? text, out string? error)
    {
        error = string.IsNullOrEmpty(text) ? "cannot be null or empty" : null;
        return error is null;
    }
}

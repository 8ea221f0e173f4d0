namespace DezoPlatform;

/// <summary>What the app is called, and which version it is.</summary>
public partial class ProductInfo : Component
{
    [SceneData] public string DisplayName { get; set; } = "";
    [SceneData] public string AnalyticsName { get; set; } = "";
    [SceneData] public string AppCode { get; set; } = "";

    /// <summary>The name by which stores and devices know the app.</summary>
    [SceneData] public string Identifier { get; set; } = "";

    /// <summary>Major and minor, such as 1.4.</summary>
    [SceneData] public string Version { get; set; } = "";

    [SceneData] public int Build { get; set; }
    [SceneData] public CloudProjectOptions? CloudProjectOptions { get; internal set; }

    /// <summary>Shortens a version to what can be stored: 1.2.3 becomes 1.2, and a text that is no version becomes 1.0.</summary>
    public static string CheckVersion(string text) => System.Version.TryParse(text, out Version? version) ? version.ToString(2) : "1.0";

    public static int CheckBuild(int build) => Math.Max(build, 0);
}

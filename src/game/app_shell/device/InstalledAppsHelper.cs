namespace DezoApp;

/// <summary>Another app, by the beginning of the links that open it.</summary>
public record struct App(string UrlScheme, bool Installed);

public sealed class InstalledAppsHelper : Component
{
    /// <summary>Finds out which of the apps are installed. This platform doesn't say, so every app stays as the caller has it.</summary>
    public static List<App> CheckAppsAvailability(List<App> apps) => apps;
}

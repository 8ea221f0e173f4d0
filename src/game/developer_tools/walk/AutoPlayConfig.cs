namespace DezoStore.Dev;

/// <summary>How a walk through the pages goes.</summary>
public record struct AutoPlayConfig
{
    /// <summary>Whether the walk begins with the first page, and not with the one that is shown.</summary>
    public bool Restart;

    /// <summary>The seconds for which each page is seen.</summary>
    public float DelaySeconds;

    /// <summary>Whether the walk goes through all languages, and not only the player's own.</summary>
    public bool IncludeAllLanguages;

    /// <summary>Whether pages show the keys of their texts. A walk always shows the texts, and turns this off.</summary>
    public bool IncludeKeysForStrings;

    /// <summary>
    /// Whether somebody takes pictures on the way, with an <see cref="ILocalizationScreenCapture"/>. The walk itself takes none, but no key
    /// disturbs it then.
    /// </summary>
    public bool CaptureScreenshots;

    public string? ScreenshotFileSuffix;
}

namespace DezoStore.Dev;

/// <summary>How a walk through the pages goes.</summary>
public record struct AutoPlayConfig
{
    /// <summary>From the first page on, not from the one that is shown.</summary>
    public bool Restart;

    /// <summary>So long each page is seen.</summary>
    public float DelaySeconds;

    /// <summary>Otherwise only the player's own.</summary>
    public bool IncludeAllLanguages;

    /// <summary>A walk always shows texts, and turns this off.</summary>
    public bool IncludeKeysForStrings;

    /// <summary>For somebody who takes pictures on the way, with an <see cref="ILocalizationScreenCapture"/>: the walk takes none, but no key disturbs it.</summary>
    public bool CaptureScreenshots;

    public string? ScreenshotFileSuffix;
}

namespace Talvy;

public enum Seasons { Normal, ChineseNewYear, Easter }

/// <summary>The objects that belong to a season.</summary>
[SceneData]
public sealed partial class SeasonObjectPair
{
    [SceneData] public Seasons Season { get; internal set; }
    [SceneData] public List<SceneObject> SeasonObjects { get; internal set; } = [];

    public void Enable() => SetActive(true);
    public void Disable() => SetActive(false);

    void SetActive(bool isActive)
    {
        foreach (SceneObject item in SeasonObjects)
            item.OrNull()?.IsActive = isActive;
    }
}

/// <summary>Shows what belongs to the season, and hides the rest.</summary>
public sealed partial class ChooseSeasonalBackground : Component
{
    const string OldThemeKey = "appTheme";

    [SceneData] internal List<SeasonObjectPair> SeasonObjectPairs { get; set; } = [];

    public Seasons Season { get; private set; }

    public void SetSeason()
    {
        Season = Seasons.Normal;
        if (!ContentInfoProxy.AppThemeIsSupported)
            return;
        if (ContentInfoProxy.IsChineseNewYear)
            Season = Seasons.ChineseNewYear;
        else if (ContentInfoProxy.IsEaster)
            Season = Seasons.Easter;
    }

    /// <summary>Moves a theme that was stored under an older name to where it is looked for now.</summary>
    public static void UpdateThemePrefs()
    {
        if (!ContentInfoProxy.AppThemeIsSupported || !Preferences.Has(OldThemeKey))
            return;
        string? theme = Preferences.GetText(OldThemeKey) switch
        {
            "default" => ContentInfoProxy.AppTheme_Default,
            "original" => ContentInfoProxy.AppTheme_Original,
            "chinesenewyear" => ContentInfoProxy.AppTheme_ChineseNewYear,
            "easter" => ContentInfoProxy.AppTheme_Easter,
            _ => null,
        };
        Preferences.Delete(OldThemeKey);
        if (theme is not null)
            Preferences.SetText(ContentInfoProxy.PlayerPref_Key_AppTheme!, theme);
    }

    protected override void Start()
    {
        SetSeason();
        foreach (SeasonObjectPair pair in SeasonObjectPairs)
            pair.Disable();
        foreach (SeasonObjectPair pair in SeasonObjectPairs)
        {
            if (pair.Season == Season)
                pair.Enable();
        }
    }
}

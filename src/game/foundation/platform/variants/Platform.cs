namespace DezoPlatform;

/// <summary>The stores that the game is made for. The numbers are stored.</summary>
public enum Platform
{
    Unknown = 0,
    iOS = 1,
    GooglePlay = 2,
    Kindle = 3,
    KindleFreeTime = 4,
    WindowsPhone = 5,
    WindowsStore = 6,
    Nabi = 7,
    AmazonTeal = 8,
    SamsungMilk = 9,
    GooglePlayFree = 10,
    SmartEducation = 11,
    tvOS = 12,
    Bemobi = 13,
    Thales = 14,
    PanasonicEx = 15,
    Hatch = 16,
    KindleFireTV = 17,
    Verizon = 18,
}

public enum Environment { Production, Staging, Development }

public static class PlatformExtensions
{
    public const string DEZO_PREFIX = "dezo";

    /// <summary>The symbol that a build for each platform defines.</summary>
    public static IReadOnlyDictionary<Platform, string> DefineSymbolMap { get; } = new Dictionary<Platform, string>
    {
        [Platform.Unknown] = "",
        [Platform.iOS] = "DEZO_IOS",
        [Platform.GooglePlay] = "DEZO_GOOGLE_PLAY",
        [Platform.Kindle] = "DEZO_KINDLE",
        [Platform.KindleFreeTime] = "DEZO_KINDLE_FREE_TIME",
        [Platform.WindowsStore] = "DEZO_WINDOWS_STORE",
        [Platform.Nabi] = "DEZO_NABI",
        [Platform.AmazonTeal] = "DEZO_AMAZON_TEAL",
        [Platform.SamsungMilk] = "DEZO_SAMSUNG_MILK",
        [Platform.GooglePlayFree] = "DEZO_GOOGLE_PLAY_FREE",
        [Platform.SmartEducation] = "DEZO_SMART_EDUCATION",
        [Platform.tvOS] = "DEZO_TVOS",
        [Platform.Bemobi] = "DEZO_BEMOBI",
        [Platform.Thales] = "DEZO_THALES",
        [Platform.PanasonicEx] = "DEZO_PANASONIC_EX",
        [Platform.Hatch] = "DEZO_HATCH",
        [Platform.KindleFireTV] = "DEZO_KINDLE_FIRETV",
        [Platform.Verizon] = "DEZO_VERIZON",
    };

    /// <summary>The symbol that a build for the platform defines; empty for one that needs none.</summary>
    public static string ToDefineSymbol(this Platform platform) => DefineSymbolMap.GetValueOrDefault(platform, "");

    public static string ToDezoUniqueString(this Platform platform) => DEZO_PREFIX + platform;
}

using System.Globalization;

namespace Stagehand;

public enum DevicePlatform
{
    Android,
    IOS,
    /// <summary>A tool in which content is laid out, where no device is.</summary>
    Editor,
}

public enum NetworkKind { None, Carrier, LocalArea }

/// <param name="DeviceType">"Handheld" or "Desktop".</param>
/// <param name="Name">Without its version.</param>
public readonly record struct HostSystem(string DeviceType, string Name, string Version);

/// <summary>
/// The phone or tablet that the game believes it runs on. As made, it is a plain tablet with fixed facts, which tests and
/// developers change as they need; the desktop program answers with what its machine knows.
/// </summary>
public class DeviceProfile
{
    /// <summary>The device of the running session.</summary>
    public static DeviceProfile Current => Session.Current.Settings.Device;

    public DeviceScreen Screen { get; } = new();
    public DevicePlatform Platform { get; set; } = DevicePlatform.Android;

    /// <summary>The level of the system's programming interface; old devices have low ones.</summary>
    public int SystemVersion { get; set; } = 34;

    /// <summary>What the game runs on in truth, for people who read its reports. Play goes by the platform that the game believes in.</summary>
    public virtual HostSystem Host => new("Handheld", Platform.ToString(), SystemVersion.ToString(CultureInfo.InvariantCulture));

    /// <summary>Tells this installation from others, and nothing about its owner.</summary>
    public virtual string Identifier { get; set; } = "0000000000000000";

    public string Model { get; set; } = "Tablet";
    public string Name { get; set; } = "Tablet";
    public string Manufacturer { get; set; } = "Stagehand";
    public string Brand { get; set; } = "Stagehand";
    public string Board { get; set; } = "stage";
    public string Hardware { get; set; } = "stage";
    public string Architecture { get; set; } = "arm64-v8a";

    /// <summary>The language and country chosen for the device, such as pt-BR.</summary>
    public string Locale { get; set; } = "en-US";

    /// <summary>Every language that the owner reads, best first.</summary>
    public IReadOnlyList<string> Languages { get; set; } = ["en-US"];

    public string TimeZone { get; set; } = "UTC";

    public long TotalMemory { get; set; } = 4L << 30;
    public virtual long AvailableMemory { get; set; } = 2L << 30;
    public bool IsMemoryLow => AvailableMemory < TotalMemory / 16;

    public virtual long TotalDisk { get; set; } = 64L << 30;
    public virtual long AvailableDisk { get; set; } = 16L << 30;

    /// <summary>Where the owner looks for pictures; null where that is unknown.</summary>
    public string? PictureFolder { get; set; }

    /// <summary>Whether so little of the disk is free that it is left to what has to be saved, in this game and all others.</summary>
    public bool IsDiskLow => AvailableDisk < 100 << 20;

    /// <summary>A folder that other programs of the same user can read and write, too. None, where the device has nothing of the kind or the user hasn't allowed it.</summary>
    public string? SharedFolder { get; set; }

    public virtual NetworkKind Network { get; set; } = NetworkKind.LocalArea;

    /// <summary>Whether anything here can show a web page.</summary>
    public bool HasBrowser { get; set; } = true;

    public bool HasAccelerometer { get; set; } = true;
    public bool HasGyroscope { get; set; }
    public bool HasLocation { get; set; }
    public bool HasVibration { get; set; }
    public bool HasFrontCamera { get; set; }
    public bool HasRearCamera { get; set; }

    /// <summary>Packages of other programs on the device, by name.</summary>
    public IReadOnlyList<string> InstalledPackages { get; set; } = [];

    /// <summary>
    /// Shows a web page outside the game; false where nothing can. The log names only the page's site: some addresses open once and for one
    /// parent alone.
    /// </summary>
    public virtual bool OpenPage(string address)
    {
        if (HasBrowser)
            Log.Info($"A page of {(Uri.TryCreate(address, UriKind.Absolute, out Uri? page) ? page.GetLeftPart(UriPartial.Authority) : "nobody")} would open now.");
        return HasBrowser;
    }

    /// <summary>Gives the game the whole screen again, if it had it: many a system forgets that when another scene comes.</summary>
    public virtual void KeepFullScreen() { }

    /// <summary>Leaves the game running where nobody sees it, as the back key of a phone does.</summary>
    public virtual void MoveToBackground() => Log.Info("The game would go to the background now.");
}

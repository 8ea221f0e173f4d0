using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>
/// The device that a desktop computer plays: an Android tablet of this machine's languages, memory and disk. What changes while
/// the game runs is measured when it is asked for, unless someone has set it.
/// </summary>
sealed class DesktopProfile : DeviceProfile
{
    const string IdentifierKey = "Stagehand.DeviceIdentifier";

    readonly SdlWindow m_Window;
    readonly string? m_DataFolder;
    long? m_AvailableMemory, m_TotalDisk, m_AvailableDisk;
    NetworkKind? m_Network;

    public DesktopProfile(SdlWindow window, string? dataFolder)
    {
        (m_Window, m_DataFolder) = (window, dataFolder);
        Name = "Desktop";
        Model = "Desktop";
        HasAccelerometer = window.HasAccelerometer;
        Architecture = RuntimeInformation.ProcessArchitecture.ToString().ToLowerInvariant();
        TimeZone = TimeZoneInfo.Local.Id;
        TotalMemory = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;
        if (SdlSystem.GetLanguages() is [var first, ..] languages)
            (Locale, Languages) = (first, languages);
    }

    public override HostSystem Host { get; } = new("Desktop",
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux",
        Environment.OSVersion.Version.ToString());

    /// <summary>The installation's identifier, made up once and kept; a machine's own numbers would tell who the owner is.</summary>
    public override string Identifier
    {
        get
        {
            if (!Preferences.Has(IdentifierKey))
                Preferences.SetText(IdentifierKey, Guid.NewGuid().ToString("N"));
            return Preferences.GetText(IdentifierKey);
        }
        set => Preferences.SetText(IdentifierKey, value);
    }

    public override long AvailableMemory
    {
        get => m_AvailableMemory ?? Math.Max(0, TotalMemory - GC.GetGCMemoryInfo().MemoryLoadBytes);
        set => m_AvailableMemory = value;
    }

    public override long TotalDisk { get => m_TotalDisk ?? AskDisk(static disk => disk.TotalSize); set => m_TotalDisk = value; }

    public override long AvailableDisk { get => m_AvailableDisk ?? AskDisk(static disk => disk.AvailableFreeSpace); set => m_AvailableDisk = value; }

    public override NetworkKind Network
    {
        get => m_Network ?? (NetworkInterface.GetIsNetworkAvailable() ? NetworkKind.LocalArea : NetworkKind.None);
        set => m_Network = value;
    }

    public override bool OpenPage(string address) => SdlSystem.OpenPage(address);

    /// <summary>Gives the game the whole screen again, but not while the device is held upright, which a full screen can't show.</summary>
    public override void KeepFullScreen()
    {
        if (Screen.Width > Screen.Height)
            m_Window.ResumeFullScreen();
    }

    /// <summary>Leaves the full screen and no more: here, one key of a small child mustn't make the game vanish.</summary>
    public override void MoveToBackground() => m_Window.IsFullScreen = false;

    /// <summary>A disk that doesn't answer counts as one with room: a game must not refuse to save for fear.</summary>
    long AskDisk(Func<DriveInfo, long> question)
    {
        try
        {
            return m_DataFolder is null ? long.MaxValue : question(new DriveInfo(m_DataFolder));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return long.MaxValue;
        }
    }
}

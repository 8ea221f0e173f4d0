namespace DezoApp.Project;

/// <summary>
/// Whether the game may download now and, if not, why. Only the kind of network counts, nothing is sent: so the answer is
/// there at once, and a routine that waits for it goes on.
/// </summary>
public sealed class InternetReachabilityYieldInstruction : IWaitable, IDisposable
{
    public InternetReachabilityYieldInstruction(Component? host)
    {
        if (!host.Exists())
            DebugContext.DezoApp.Error("InternetReachabilityYieldInstruction-> The passed host component is none.");
        else
            IsInternetReachable = Test();
    }

    public ProjectNavigatorError Error { get; private set; }
    public bool IsInternetReachable { get; }
    public bool IsDone => true;
    public bool KeepWaiting => !IsDone;

    /// <summary>Does nothing: there is never anything left to abandon.</summary>
    public void Dispose() { }

    /// <summary>What keeps the game from downloading: no network at all, or one that the player pays for and hasn't allowed.</summary>
    internal static ProjectNavigatorError FindObstacle() => DeviceProfile.Current.Network switch
    {
        NetworkKind.None => ProjectNavigatorError.OdrErrorNoInternet,
        NetworkKind.Carrier when ProjectNavigator.Instance?.DownloadViaWiFiOnly != false => ProjectNavigatorError.OdrErrorNoWiFi,
        _ => ProjectNavigatorError.None,
    };

    bool Test()
    {
        Error = FindObstacle();
        if (Error != ProjectNavigatorError.None)
            DebugContext.DezoApp.Info(Error == ProjectNavigatorError.OdrErrorNoInternet ? "ProjectNavigator-> Internet not reachable" : "ProjectNavigator-> There is no access to Wifi");
        return Error == ProjectNavigatorError.None;
    }
}

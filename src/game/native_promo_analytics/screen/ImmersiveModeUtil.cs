using DezoNavigation;

namespace DezoBiz;

/// <summary>Keeps the whole screen for the game, which many a system forgets when another scene comes.</summary>
public static class ImmersiveModeUtil
{
    static readonly SceneNavigator.SceneNavigatorEventHandler s_Activate = static _ => ActivateImmersiveMode();

    public static void RegisterWithSceneNavigator() => SceneNavigator.Instance?.OnWillNavigateToScene += s_Activate;

    public static void ActivateImmersiveMode() => DeviceProfile.Current.KeepFullScreen();
}

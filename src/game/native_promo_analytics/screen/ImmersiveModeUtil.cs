using DezoNavigation;

namespace DezoBiz;

/// <summary>Asks for the whole screen again before each scene.</summary>
public static class ImmersiveModeUtil
{
    static readonly SceneNavigator.SceneNavigatorEventHandler s_Activate = static _ => ActivateImmersiveMode();

    public static void RegisterWithSceneNavigator() => SceneNavigator.Instance?.OnWillNavigateToScene += s_Activate;

    public static void ActivateImmersiveMode() => DeviceProfile.Current.KeepFullScreen();
}

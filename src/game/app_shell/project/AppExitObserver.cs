using DezoApp.Project;
using DezoBiz;
using DezoNavigation;

namespace DezoApp.Analytics;

/// <summary>Tells the statistics which scene was shown when the game went to the background.</summary>
public sealed partial class AppExitObserver : Component, IAnalyticsObserver
{
    public const string Key = "Scene";

    [SceneData] public int Priority { get; set; }

    public void OnTrackEvent(string eventName, IDictionary<string, object?> eventInfo)
    {
        if (eventName != AnalyticsController.APP_EXIT || SceneNavigator.Instance is not { } navigator)
            return;
        string? path = navigator.CurrentScene.AssetPath;
        eventInfo[Key] = ProjectInfo.Instance is { IsStandaloneProject: true } ? Path.GetFileNameWithoutExtension(path) : path;
    }
}

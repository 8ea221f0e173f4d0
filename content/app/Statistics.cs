using DezoApp.Analytics;
using DezoBiz;
using Packer;

namespace Content.App;

/// <summary>The game's own statistics, with what tells them which scene was left.</summary>
sealed class Statistics : IContent
{
    public void AddTo(Workbench bench) => bench.Template("content/app/Analytics.template", static () =>
    {
        SceneObject analytics = Author.Object("Analytics");
        Author.Add<AnalyticsController>(analytics);
        Author.Add<AppExitObserver>(analytics);
        return analytics;
    }, guid: "fde7cd87248144d369abeb5aef694ecc");
}

using DezoApp.Analytics;
using DezoBiz;
using Packer;

namespace Content.App;

/// <summary>Who counts the launches, and who adds what to the game's own events.</summary>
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

using DezoStore;
using DezoStore.Dev;
using Desktop.Scenes;

namespace Tests.Overlay;

/// <summary>A walk through every page that the game has.</summary>
public abstract class PageWalk : TestSession
{
    protected PageWalk() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        Walker = WalkScene.Open();
        Walker.IsEnabled = false;
    }

    protected StoreLocalizationViewController Walker { get; }

    /// <summary>Opens one view after the other, and each of its pages.</summary>
    /// <returns>The view, once for each page, while that is there.</returns>
    protected IEnumerable<View> GoThroughPages()
    {
        for (int i = 0; i < Walker.Views.Count; i++)
        {
            Walker.StartRoutine(Walker.GoToNextView());
            View view = Walker.View.View!;
            for (int page = 0; page < view.NumberOfPages; page++)
            {
                view.StartRoutine(view.ShowPage(page));
                Tick(4);
                yield return view;
            }
        }
    }
}

using DezoCrew.Creator.Views.Controls;

namespace DezoCrew.Creator.Views;

/// <summary>Puts things into a scroller and tells the log what is chosen, for whoever works on it.</summary>
public sealed partial class TestScroller : Component
{
    [SceneData] public partial Scroller? Scroller { get; set; }
    [SceneData] public SceneObject?[] TestObjects { get; set; } = [];

    public void AddAllObjects()
    {
        foreach (SceneObject? thing in TestObjects)
        {
            if (thing.Exists())
                Scroller?.Add(thing);
        }
    }

    public void MenuGoto0Animated() => GoTo(0, animated: true);

    public void MenuGoto0Instant() => GoTo(0, animated: false);
    public void MenuGotoLastAnimated() => GoTo(TestObjects.Length - 1, animated: true);
    public void MenuGotoLastInstant() => GoTo(TestObjects.Length - 1, animated: false);

    protected override void Start() => AddAllObjects();

    [ListensTo(nameof(Scroller))]
    void SelectionDidChange(SceneObject? selected) => Log.Info($"Selection change: {selected?.Name ?? "null"}", this);

    void GoTo(int index, bool animated)
    {
        if (index >= 0 && index < TestObjects.Length)
            Scroller?.ScrollTo(TestObjects[index], animated);
    }
}

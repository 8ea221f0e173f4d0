using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A short notice over everything, which goes by itself. It says what the device itself doesn't, such as that a link was copied.</summary>
public sealed partial class Notice : Component
{
    const string ResourceName = "DezoStore/Notice";
    const float Coming = 0.25f, Staying = 3;

    static readonly PerSession<Notice?> s_Shown = new();

    [SceneData] internal partial Label? Label { get; set; }
    [SceneData] internal partial CanvasGroup? Group { get; set; }

    /// <summary>Shows a notice in place of the one before. Nothing happens in a build without a template for it.</summary>
    public static void Show(string text)
    {
        s_Shown.Value.OrNull()?.SceneObject.Destroy();
        if (NamedResources.Load<Notice>(ResourceName)?.CopyOffStage() is not { } notice)
            return;
        notice.Label?.Text = text;
        notice.Group?.Alpha = 0;
        s_Shown.Value = notice;
        Scene.Kept.Add(notice.SceneObject);
        notice.StartRoutine(notice.Run());
    }

    protected override void Destroyed()
    {
        if (s_Shown.Value == this)
            s_Shown.Value = null;
    }

    IEnumerator Run()
    {
        if (Group is { } group)
        {
            // What it speaks of may be about to make room for another page.
            do
                yield return null;
            while (StoreServices.Get<ICoordinatorRunner>() is { IsBusy: true });
            FindRoom(group.Transform);
            yield return StoreEaseUtils.LinearAlphaTransitionRoutine(group, 1, Coming);
            yield return Wait.Seconds(Staying);
            yield return StoreEaseUtils.LinearAlphaTransitionRoutine(group, 0, Coming);
        }
        SceneObject.Destroy();
    }

    /// <summary>Puts the notice at the lower edge of the screen, or at the upper one if there it covers less of what is read and pressed.</summary>
    void FindRoom(Transform toast)
    {
        if (Find<Canvas>() is not { } own)
            return;
        List<Rect> taken = [];
        foreach (Component part in (IEnumerable<Component>)[.. Scene.FindAllAnywhere<Control>(), .. Scene.FindAllAnywhere<Label>()])
        {
            if (part is not Label { Text: "" } && part.FindAbove<Canvas>() is { } canvas && canvas != own)
                taken.Add(canvas.ToScreen(part.Transform, part.Transform.Rect));
        }
        float margin = toast.AnchoredPosition.Y, below = Cover(0), above = Cover(1);
        if (below <= above)
            Cover(0);

        float Cover(float edge)
        {
            toast.AnchorMin = toast.AnchorMax = toast.Pivot = new(0.5f, edge);
            toast.AnchoredPosition = new(0, edge == 0 ? margin : -margin);
            Rect place = own.ToScreen(toast, toast.Rect);
            return taken.Sum(other => place.Intersect(other) is var shared ? shared.Width * shared.Height : 0);
        }
    }
}

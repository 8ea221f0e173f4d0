using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A short notice over everything, which goes by itself. It says what the device doesn't say.</summary>
public sealed partial class Notice : Component
{
    const string ResourceName = "DezoStore/Notice";
    const float Coming = 0.25f, Staying = 3;

    static readonly PerSession<Notice?> s_Shown = new();

    [SceneData] internal partial Label? Label { get; set; }
    [SceneData] internal partial CanvasGroup? Group { get; set; }

    /// <summary>In place of the one before. Nothing happens in a build without a template for it.</summary>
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
            yield return StoreEaseUtils.LinearAlphaTransitionRoutine(group, 1, Coming);
            yield return Wait.Seconds(Staying);
            yield return StoreEaseUtils.LinearAlphaTransitionRoutine(group, 0, Coming);
        }
        SceneObject.Destroy();
    }
}

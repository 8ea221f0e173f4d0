using System.Collections;
using DezoEasing;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Routines that move, turn or fade a part of a view evenly, from wherever it is when they begin.</summary>
public static class StoreEaseUtils
{
    public static IEnumerator LinearAlphaTransitionRoutine(CanvasGroup canvasGroup, float endAlpha, float duration) =>
        Run(canvasGroup.Alpha, duration, (start, t) => canvasGroup.Alpha = Linear.EaseIn(start, endAlpha, t));

    public static IEnumerator LinearAnchorTransitionRoutine(Transform rectTransform, Vector2 endPosition, float duration) =>
        Run(rectTransform.AnchoredPosition, duration, (start, t) => rectTransform.AnchoredPosition = Vector2.Lerp(start, endPosition, t));

    public static IEnumerator LinearTopTransitionRoutine(Transform rectTransform, Vector2 endTop, float duration) =>
        Run(rectTransform.OffsetMax, duration, (start, t) => rectTransform.OffsetMax = Vector2.Lerp(start, endTop, t));

    public static IEnumerator LinearRotationRoutine(Transform rectTransform, Vector3 rotation, float duration)
    {
        Quaternion end = Angles.ToRotation(rotation);
        return Run(rectTransform.LocalRotation, duration, (start, t) => rectTransform.LocalRotation = Quaternion.Lerp(start, end, t));
    }

    /// <summary>Carries out a movement that is quick at first and slower towards the end: each frame covers a growing share of what is left.</summary>
    /// <param name="approach">Moves something by a share, from 0 to 1, of the way that is left.</param>
    internal static IEnumerator Approach(float duration, Action<float> approach)
    {
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            approach(elapsed / duration);
            yield return null;
        }
        approach(1);
    }

    static IEnumerator Run<T>(T start, float duration, Action<T, float> show)
    {
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            show(start, elapsed / duration);
            yield return null;
        }
        show(start, 1);
    }
}

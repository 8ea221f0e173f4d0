using System.Collections;
using DezoEasing;

namespace DezoStore;

/// <summary>How views come and go. Each transition begins at its own beginning, whatever was seen of the view before.</summary>
public static class TransitionUtil
{
    const float Fade = 0.3f, Pop = 0.7f, Slide = 0.3f;

    /// <summary>How far below its place a view begins to slide in, in units of the canvas.</summary>
    const float SlideHeight = 40;

    const float SmallScale = 0.7f;

    /// <summary>How far t has come on the way from start to end: 0 until the start, 1 from the end on.</summary>
    public static float Shift(float start, float end, float t) => Math.Clamp((t - start) / (end - start), 0, 1);

    public static IEnumerator FadeIn(View view, bool animated) => Run(view, animated, Fade, static t => new(Cubic.EaseOut(0, 1, t), 0, 1));
    public static IEnumerator FadeOut(View view, bool animated) => Run(view, animated, Fade, static t => new(Cubic.EaseOut(1, 0, t), 0, 1));

    public static IEnumerator PopIn(View view, bool animated) => Run(view, animated, Pop, static t =>
        new(Cubic.EaseOut(0, 1, Shift(0, 0.3f, t)), 0, Elastic.EaseOut(SmallScale, 1, t, 0.5f, 0.7f)));

    public static IEnumerator PopOut(View view, bool animated) => Run(view, animated, Pop, static t =>
        new(Cubic.EaseOut(1, 0, Shift(0.7f, 1, t)), 0, Elastic.EaseOut(1, SmallScale, t, 0.5f, 0.7f)));

    public static IEnumerator SlideIn(View view, bool animated) => Run(view, animated, Slide, static t =>
        new(Cubic.EaseOut(0, 1, Shift(0, 0.666f, t)), Cubic.EaseOut(-SlideHeight, 0, t), 1));

    public static IEnumerator SlideOut(View view, bool animated) => Run(view, animated, Slide, static t =>
        new(Cubic.EaseIn(1, 0, Shift(0.333f, 1, t)), Cubic.EaseIn(0, -SlideHeight, t), 1));

    static IEnumerator Run(View view, bool animated, float duration, Func<float, Look> at)
    {
        Vector2 center = view.Canvas?.Transform.Rect.Center ?? default;
        at(0).Show(view, center);
        for (float elapsed = 0; animated && elapsed < duration;)
        {
            elapsed += Clock.Delta;
            at(Math.Min(elapsed / duration, 1)).Show(view, center);
            yield return null;
        }
        at(1).Show(view, center);
    }

    readonly record struct Look(float Alpha, float Height, float Scale)
    {
        public void Show(View view, Vector2 center)
        {
            view.Group?.Alpha = Alpha;
            view.Transform.LocalPosition = new(center.X, center.Y + Height, 0);
            view.Transform.LocalScale = new(Scale);
        }
    }
}

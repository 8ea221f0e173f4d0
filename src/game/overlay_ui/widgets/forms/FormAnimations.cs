using System.Collections;

namespace DezoStore;

/// <summary>Moves a part of the view to a share of the canvas's height.</summary>
public sealed partial class AnimateToNormalizedY : AbstractViewAnimation
{
    [SceneData] internal Transform? m_AnimationTarget;
    [SceneData] internal float m_TargetY;

    public override IEnumerator RunAnimationAsync(Action? onComplete)
    {
        if (m_AnimationTarget.OrNull() is { } target && View?.Canvas is { } canvas)
            yield return Slide(target, canvas.Transform.Rect.Height * m_TargetY, Duration);
    }

    internal static IEnumerator Slide(Transform target, float y, float duration)
    {
        Vector3 end = target.LocalPosition with { Y = y };
        return StoreEaseUtils.Approach(duration, share => target.LocalPosition = Vector3.Lerp(target.LocalPosition, end, share));
    }
}

/// <summary>Moves a part of the view to the upper edge of the keyboard on the screen, once there is one.</summary>
public sealed partial class AnimateToTopOfKeyboard : AbstractViewAnimation
{
    [SceneData] internal Transform? m_AnimationTarget;

    public Rect GetTouchKeyboardRect(float canvasToScreen) => ScreenKeyboard.AreaOnCanvas(canvasToScreen);

    public override IEnumerator RunAnimationAsync(Action? onComplete)
    {
        if (m_AnimationTarget.OrNull() is not { } target || View?.Canvas is not { } canvas)
            yield break;
        while (GetTouchKeyboardRect(canvas.ScaleFactor).Height <= 0)
            yield return null;
        yield return AnimateToNormalizedY.Slide(target, GetTouchKeyboardRect(canvas.ScaleFactor).Height - canvas.Transform.Rect.Height / 2, Duration);
    }
}

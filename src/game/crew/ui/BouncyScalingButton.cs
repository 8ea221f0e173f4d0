using System.Collections;
using DezoAudio;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoCrew.UI;

/// <summary>A button that grows out of nothing on a spring, and gives when it is pressed.</summary>
public sealed partial class BouncyScalingButton : Component
{
    const string ButtonShowAudio = "Show", ButtonTapAudio = "Tap";
    const float SmallestScale = 0.001f;

    Routine? m_ShowCoroutine;

    [SceneData, FindBelow] public partial ScaleSpring? Spring { get; set; }
    [SceneData, FindBelow] public partial TouchAreaObserver? TouchHandler { get; set; }
    [SceneData, FindBelow] public partial AudioSet? AudioSet { get; set; }

    /// <summary>How hard a bounce pushes the button: what it adds to the change of size in a step, where 1 is the button's own size.</summary>
    [SceneData] public float BounceStrength { get; set; }

    /// <summary>Whether the button acts when a finger has tapped it, and not when one comes down.</summary>
    [SceneData] public bool RequireTap { get; set; }

    /// <param name="value">The size that the button gets, as a part of its own: 1 is as large as it was made.</param>
    public void Show(float value, bool immediate)
    {
        SetButtonScale(value, immediate);
        AudioSet?.Play(ButtonShowAudio);
    }

    public void ShowAfterDelay(float delay, Action? showed, bool immediate)
    {
        m_ShowCoroutine?.Stop();
        m_ShowCoroutine = StartRoutine(ShowLater(delay, showed, immediate));
    }

    public void Hide(bool immediate)
    {
        m_ShowCoroutine?.Stop();
        m_ShowCoroutine = null;
        SetButtonScale(0, immediate);
    }

    public void Bounce() => ApplyForce(BounceStrength);

    public void ApplyForce(float value) => Spring?.Scaleable?.ScaleVelocity += value;

    /// <summary>Gives the button an action in place of the one before. With none, it still gives and sounds.</summary>
    public void SetButtonAction(Action? action)
    {
        if (TouchHandler is not { } handler)
            return;
        if (!RequireTap)
        {
            handler.TouchDownDelegate = (_, _) => action?.Invoke();
            return;
        }
        handler.TouchUpDelegate = (_, touch) =>
        {
            if (!touch.IsTap)
                return;
            action?.Invoke();
            AudioSet?.Play(ButtonTapAudio);
        };
    }

    protected override void Update()
    {
        if (Spring is not { Scaleable: { } body } spring)
            return;
        spring.ApplySpring();
        // It never turns inside out.
        if (body.Scale < 0)
            (body.Scale, body.ScaleVelocity) = (float.Epsilon, 0);
    }

    void SetButtonScale(float value, bool immediate)
    {
        // One that shrinks away is in nobody's way any more.
        TouchHandler?.Find<TouchArea>()?.IsEnabled = value > 0;
        if (Spring is not { Scaleable: { } body } spring)
            return;
        spring.RestOffset = (value - 1) * body.UnscaledSize;
        if (immediate)
            body.Scale = Math.Max(SmallestScale, value);
    }

    IEnumerator ShowLater(float delay, Action? showed, bool immediate)
    {
        yield return Wait.Seconds(delay);
        SetButtonScale(1, immediate);
        showed?.Invoke();
    }
}

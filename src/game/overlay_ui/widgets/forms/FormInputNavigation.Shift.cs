/*
 * Slides the form's container up for a focused text field and back to (0, 0) afterwards. Both
 * routines run as m_ViewShiftRoutine, which is stopped before another takes its place, so only one
 * of them moves the container. ShiftUp doesn't end by itself once it has a canvas and container:
 * it waits for a keyboard, slides, then watches for requests to place the field anew.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

// How the form makes room for the keyboard on the screen.
partial class FormInputNavigation
{
    IEnumerator ShiftUp(FormFocusItem entry, AbstractFormInput input)
    {
        if (View?.Canvas is not { } canvas || m_ShiftContentContainer.OrNull() is not { } container)
            yield break;
        while (GetTouchKeyboardRect(canvas.ScaleFactor).Height <= 0)
            yield return null;
        while (true)
        {
            m_AdditionalUpAnimation.OrNull()?.Duration = m_TransitionInDuration;
            // Started but not waited for, so it runs beside the slide, with the same duration.
            m_AdditionalUpAnimation.OrNull()?.RunAnimation();
            yield return Slide(container, new(container.AnchoredPosition.X, Aim(entry, input, canvas, container)), m_TransitionInDuration);
            while (!input.RequestKeyboardShiftReposition)
                yield return s_Moment;
            // Cleared so that one request gives one more slide; the loop then measures keyboard
            // and field again.
            input.RequestKeyboardShiftReposition = false;
        }
    }

    IEnumerator ShiftDown()
    {
        m_AdditionalDownAnimation.OrNull()?.Duration = m_TransitionOutDuration;
        m_AdditionalDownAnimation.OrNull()?.RunAnimation();
        if (m_ShiftContentContainer.OrNull() is { } container)
            yield return Slide(container, default, m_TransitionOutDuration);
    }

    /// <summary>How high the container has to stand for the field to be where its entry wants it.</summary>
    float Aim(in FormFocusItem entry, AbstractFormInput input, Canvas canvas, Transform container)
    {
        Rect keyboard = GetTouchKeyboardRect(canvas.ScaleFactor);
        Rect visible = new(0, -m_TopPadding, keyboard.Width, canvas.Transform.Rect.Height - keyboard.Height);
        // World positions divided by the canvas's scale give canvas units, in which the paddings
        // and heights below are counted.
        float distance = (container.Position.Y - input.InputField!.Transform.Position.Y) / canvas.Transform.LocalScale.X;
        // The switch is worked out first, then subtracted. With distance 500, top padding 20,
        // canvas 1000, keyboard 400, field height 50 and entry padding 10, Top gives 500 - (50 +
        // 20 + 10) = 420, and Bottom 500 - (-20 + 600 - 10) = -70.
        return distance - entry.Alignment switch
        {
            KeyboardOpenAlignment.Top => input.GetInputHeight() - visible.Y + entry.Padding,
            KeyboardOpenAlignment.Center => (visible.Height - visible.Y) * 0.5f - visible.Y + entry.Padding,
            _ => visible.Y + visible.Height - entry.Padding,
        };
    }

    static IEnumerator Slide(Transform container, Vector2 target, float duration) =>
        StoreEaseUtils.Approach(duration, share => container.AnchoredPosition = Vector2.Lerp(container.AnchoredPosition, target, share));
}

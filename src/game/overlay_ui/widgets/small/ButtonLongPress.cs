/*
 * Runs an action once when the button has been held for the set time: each press starts a routine
 * that adds up frame times, and lifting the same pointer ends it early by clearing the stored
 * press.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Acts when its button has been held for a while.</summary>
public sealed partial class ButtonLongPress : Component, IPointerDown, IPointerUp
{
    const float LongPressDuration = 3;

    [SceneData] internal float m_LongPressDuration = LongPressDuration;
    PointerEvent? m_PressedBy;
    Routine? m_LongPressRoutine;

    public Action? LongPressAction { get; set; }

    public void PointerDown(PointerEvent pointer)
    {
        m_PressedBy = pointer;
        // The old loop only looks for a missing press, so after a quick second press it would go
        // on counting and act too early.
        m_LongPressRoutine?.Stop();
        m_LongPressRoutine = StartRoutine(Hold());
    }

    public void PointerUp(PointerEvent pointer)
    {
        if (pointer == m_PressedBy)
            m_PressedBy = null;
    }

    protected override void Destroyed()
    {
        LongPressAction = null;
        m_LongPressRoutine?.Stop();
    }

    IEnumerator Hold()
    {
        for (float elapsed = 0; m_PressedBy is not null; elapsed += Clock.Delta)
        {
            if (elapsed >= m_LongPressDuration)
            {
                LongPressAction?.Invoke();
                yield break;
            }
            yield return null;
        }
    }
}

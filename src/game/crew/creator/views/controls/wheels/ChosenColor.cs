using DezoAudio;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Shows the colour at the pointer of a wheel. Once that comes to rest, a drop falls.</summary>
public sealed partial class ChosenColor : Component
{
    /// <summary>The speed of the wheel below which no other colour comes, in degrees a frame.</summary>
    const float AlmostStill = 0.2f;

    const string DropAudio = "Drop";

    SceneObject? m_Shown;
    bool m_IsNew;

    [SceneData] public partial WheelView? Wheel { get; set; }
    [SceneData, FindBelow] public partial ColorSample? Sample { get; set; }

    [FindBelow] partial AudioSet? AudioSet { get; }

    protected override void Update()
    {
        if (Wheel is not { } wheel)
            return;
        // A wheel that is filled anew doesn't always tell: the same place can have another colour.
        if (wheel.SelectedGameObject is { } selected && selected != m_Shown)
            Show(selected);
        if (!m_IsNew || wheel.IsHeld || Math.Abs(wheel.Velocity) > AlmostStill)
            return;
        m_IsNew = false;
        AudioSet?.Play(DropAudio);
    }

    [ListensTo(nameof(Wheel))]
    void SelectionDidChange(SceneObject selected)
    {
        Show(selected);
        // New is what a finger has turned to the pointer, not what somebody has filled the wheel with.
        m_IsNew |= Wheel is { } wheel && (wheel.IsHeld || wheel.Velocity != 0);
    }

    void Show(SceneObject selected)
    {
        m_Shown = selected;
        if (selected.FindBelow<ColorSample>() is { } chosen)
            Sample?.Color = chosen.Color;
    }
}

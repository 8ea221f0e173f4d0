using DezoAudio;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Shows the colour at the pointer of a wheel. Once that comes to rest, a drop falls.</summary>
public sealed partial class ChosenColor : Component
{
    /// <summary>In degrees a frame: slower than this, no other colour comes.</summary>
    const float AlmostStill = 0.2f;

    const string DropAudio = "Drop";

    bool m_IsNew;

    [SceneData] public partial WheelView? Wheel { get; set; }
    [SceneData, FindBelow] public partial ColorSample? Sample { get; set; }

    [FindBelow] partial AudioSet? AudioSet { get; }

    protected override void Update()
    {
        if (!m_IsNew || Wheel is not { IsHeld: false } wheel || Math.Abs(wheel.Velocity) > AlmostStill)
            return;
        m_IsNew = false;
        AudioSet?.Play(DropAudio);
    }

    [ListensTo(nameof(Wheel))]
    void SelectionDidChange(SceneObject selected)
    {
        if (selected.FindBelow<ColorSample>() is not { } chosen)
            return;
        Sample?.Color = chosen.Color;
        m_IsNew = true;
    }
}

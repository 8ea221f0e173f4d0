using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Stands for a voice and tells when it is tapped.</summary>
public sealed partial class VoiceIcon : Component
{
    public Action<VoiceIcon>? OnTap { get; set; }

    /// <summary>The voice's number among the others.</summary>
    public int ElementIndex { get; set; }

    [SceneData] public Color Colour { get; set; }

    [SceneData, FindAnyBelow] public partial TouchAreaObserver? TouchObserver { get; set; }

    protected override void Enabled() => TouchObserver?.TouchUpDelegate = OnTouchUp;
    protected override void Disabled() => TouchObserver?.TouchUpDelegate = null;

    void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (touch.IsTap)
            OnTap?.Invoke(this);
    }
}

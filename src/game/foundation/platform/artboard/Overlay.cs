namespace DezoLayout;

/// <summary>The pictures of a screen's notch that authors can lay over a layout, to see what would be covered.</summary>
public enum OverlayType
{
    None,
    iPhoneX_Notch_Left,
    iPhoneX_Notch_Left_SafeArea,
    iPhoneX_Notch_Right,
    iPhoneX_Notch_Right_SafeArea,
}

public interface IOverlayElement
{
    OverlayType OverlayType { get; }
    void Activate();
    void Deactivate();
}

/// <summary>Shows, of all overlays below it, the one that is chosen.</summary>
public sealed partial class Overlay : Component
{
    [SceneData] public OverlayType ActiveOverlay { get; internal set; }

    /// <summary>Shows the overlay that is chosen. To be called when the choice has changed.</summary>
    public void OnOverlayTypeChanged()
    {
        foreach (IOverlayElement element in FindAllBelow<IOverlayElement>(includeInactive: true))
        {
            if (element.OverlayType == ActiveOverlay)
                element.Activate();
            else
                element.Deactivate();
        }
    }
}

/// <summary>An overlay whose picture is the object that it is on.</summary>
public sealed partial class OverlayElement : Component, IOverlayElement
{
    [SceneData] public OverlayType OverlayType { get; internal set; }

    public void Activate() => SceneObject.IsActive = true;
    public void Deactivate() => SceneObject.IsActive = false;
}

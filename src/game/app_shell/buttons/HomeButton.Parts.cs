using DezoLayout;
using DezoTouch;
using DezoUtils;

namespace DezoApp;

// What the button is made of: an artboard with its own camera, two icons of which one is seen, and what takes the touches.
partial class HomeButton
{
    Cached<Artboard> m_Artboard;
    Cached<SceneObject> m_Home, m_Confirm;
    TouchArea? m_DismissArea;

    Artboard? Artboard => m_Artboard.Get(this, static self => self.SceneObject.FindChild("Artboard")?.Find<Artboard>());
    SceneObject? Home => m_Home.Get(this, static self => self.Artboard?.SceneObject.FindChild("Meshes/Home"));
    SceneObject? Confirm => m_Confirm.Get(this, static self => self.Artboard?.SceneObject.FindChild("Meshes/Confirm"));
    [FindAnyBelow] partial TouchArea? TouchArea { get; }
    [FindAnyBelow] partial TouchAreaObserver? TouchAreaObserver { get; }
    BounceScaleBehaviour? HomeBounce => Home?.Find<BounceScaleBehaviour>();
    BounceScaleBehaviour? ConfirmBounce => Confirm?.Find<BounceScaleBehaviour>();

    /// <summary>Makes the area whose touch means no. It lies behind the button, all over the screen, and keeps the touch from nobody.</summary>
    void MakeDismissArea()
    {
        if (m_DismissArea.Exists() || TouchArea is not { } button || Artboard is not { } artboard)
            return;
        SceneObject home = artboard.Camera.SceneObject;
        m_DismissArea = home.Add<TouchArea>();
        m_DismissArea.TouchAnywhere = true;
        m_DismissArea.PassTouchesThrough = true;
        m_DismissArea.Priority = button.Priority - 1;
        m_DismissArea.IsEnabled = false;
        home.Add<TouchAreaObserver>().TouchDownDelegate = (_, _) => Disarm();
    }

    /// <summary>Shows the first icon, ready to be touched.</summary>
    void ShowHome()
    {
        TouchArea?.IsEnabled = true;
        m_DismissArea?.IsEnabled = false;
        Confirm?.IsActive = false;
        Home?.IsActive = true;
    }

    /// <summary>Lets an icon grow out of nothing.</summary>
    static void Unfold(BounceScaleBehaviour? icon)
    {
        if (icon is null)
            return;
        float usual = icon.AmplitudeInPercent;
        icon.AmplitudeInPercent = 100;
        icon.Trigger();
        icon.AmplitudeInPercent = usual;
    }
}

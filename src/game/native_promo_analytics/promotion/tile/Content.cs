using System.Collections;
using DezoApp;
using DezoEasing;
using DezoLayout;

namespace DezoBiz;

public enum ContentState { Unknown, TurnOn, On, TurnOff, Off }

/// <summary>The way a tile moves when it comes in.</summary>
public enum ContentAnimationDirection { None, Right, Down, Left, Up }

/// <summary>The tile on the screen: it slides in, stays, and slides out. Its object is switched off while it isn't seen.</summary>
public partial class Content : Component
{
    Routine? m_TurningOn, m_TurningOff;
    (int Width, int Height) m_Screen;

    [SceneData] public ContentAnimationDirection AnimationDirection { get; set; }

    /// <summary>The seconds in which the tile slides in or out.</summary>
    [SceneData] public float AnimationDuration { get; set; }

    [FindAnyBelow] public partial Button? Button { get; }
    [FindAnyBelow] public partial SpriteRenderer? Picture { get; }

    /// <summary>Where the button is while the tile is out of sight.</summary>
    public Vector3 OffPosition { get; private set; }
    public Vector3 OnPosition { get; private set; }

    public ContentState State { get; private set; }

    static (int, int) ScreenSize => (DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height);

    public void TurnOn(bool animated)
    {
        if (State == ContentState.On || (State == ContentState.TurnOn && animated))
            return;
        Stop();
        m_TurningOn = CoroutineRunner.Instance?.StartRoutine(TurnOnAsync(animated));
    }

    public void TurnOff(bool animated)
    {
        Stop();
        m_TurningOff = CoroutineRunner.Instance?.StartRoutine(TurnOffAsync(animated && State is ContentState.Unknown or ContentState.TurnOn or ContentState.On));
    }

    public void Clear()
    {
        TurnOff(false);
        State = ContentState.Unknown;
    }

    /// <summary>Lays out the tile in pixels of the screen.</summary>
    public void Layout()
    {
        m_Screen = ScreenSize;
        SceneObject.FindBelow<Artboard>(includeInactive: true)?.Size = new(m_Screen.Width, m_Screen.Height);
        foreach (LayoutComponent part in SceneObject.FindAllBelow<LayoutComponent>(includeInactive: true))
            part.Apply();
        if (Button is not { } button)
            return;
        OnPosition = button.Transform.LocalPosition;
        Vector3 size = button.Align?.Bounds.Size ?? default;
        if (button.Transform.Parent is { } parent)
            size = parent.ToLocalVector(size);
        OffPosition = OnPosition + AnimationDirection switch
        {
            ContentAnimationDirection.Right => new(-size.X, 0, 0),
            ContentAnimationDirection.Down => new(0, size.Y, 0),
            ContentAnimationDirection.Left => new(size.X, 0, 0),
            ContentAnimationDirection.Up => new(0, -size.Y, 0),
            _ => Vector3.Zero,
        };
    }

    protected virtual IEnumerator TurnOnAsync(bool animated)
    {
        State = ContentState.TurnOn;
        Layout();
        SceneObject.IsActive = true;
        if (animated)
        {
            foreach (Swing part in FindAllBelow<Swing>())
                part.Trigger();
            yield return Slide(OffPosition, OnPosition, Cubic.EaseOut);
        }
        Button?.IsEnabled = true;
        Button?.Transform.LocalPosition = OnPosition;
        State = ContentState.On;
    }

    protected virtual IEnumerator TurnOffAsync(bool animated)
    {
        State = ContentState.TurnOff;
        // It takes no touch from now on.
        Button?.IsEnabled = false;
        Layout();
        if (animated)
            yield return Slide(OnPosition, OffPosition, Cubic.EaseIn);
        Button?.Transform.LocalPosition = OffPosition;
        State = ContentState.Off;
        SceneObject.IsActive = false;
    }

    /// <summary>Lays out the tile anew when the screen has got another size, as a window can at any time.</summary>
    protected override void LateUpdate()
    {
        if (State == ContentState.On && m_Screen != ScreenSize)
            Layout();
    }

    IEnumerator Slide(Vector3 from, Vector3 to, Func<Vector3, Vector3, float, Vector3> ease)
    {
        for (float elapsed = 0; elapsed < AnimationDuration;)
        {
            elapsed += Clock.Delta;
            Button?.Transform.LocalPosition = ease(from, to, Math.Clamp(elapsed / AnimationDuration, 0, 1));
            yield return null;
        }
    }

    void Stop()
    {
        m_TurningOn?.Stop();
        m_TurningOff?.Stop();
        (m_TurningOn, m_TurningOff) = (null, null);
    }
}

using DezoAudio;
using DezoTouch;
using DezoUtils;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>
/// A wheel with a notch for each thing on it. It turns exactly with the finger and clicks at every notch; let go, it runs out and
/// comes to rest on one, and what lies there is chosen. A <see cref="WheelController"/> above it has to step it.
/// </summary>
public sealed partial class WheelView : Component, IControlView, ISignalView
{
    /// <summary>How far a tap has to be from the line through the middle and the pointer to count as beside the pointer, in scene units.</summary>
    const float MinTapToScrollDelta = 0.2f;

    /// <summary>How far a push may still carry a wheel that falls into a notch, in notches.</summary>
    const float LastPush = 0.1f;

    const string WheelTickAudio = "WheelTickAudio";

    Spring m_Spring = new();
    Touch? m_Touch;
    TouchArea? m_TouchArea;
    int m_SelectedIndex;
    bool m_IsFirstTouch = true;
    bool m_IsInitialized;
    bool m_IsRunningOut;

    /// <summary>Raised with what has come to the pointer, at every notch of a wheel that turns.</summary>
    public event Action<SceneObject>? SelectionDidChange;

    /// <summary>Says how far the wheel has been turned; it lies below the wheel, unless several share one.</summary>
    [SceneData, FindAnyBelow] public partial Signal? Signal { get; set; }

    [FindAnyBelow] partial AudioSet? AudioSet { get; }

    /// <summary>Whether the wheel comes to rest in a notch, and not wherever it likes.</summary>
    [SceneData] public bool DetentFlag { get; set; } = true;
    [SceneData] public int DetentCount { get; set; }

    /// <summary>Where the pointer is, in degrees from the right, counter-clockwise.</summary>
    [SceneData] public float OffsetDegrees { get; set; }

    /// <summary>How far from its notch a wheel can still be nudged by a tap, in degrees: the farther, the weaker the nudge.</summary>
    [SceneData] public float TapEnvelopeDegrees { get; set; } = 15;

    /// <summary>How much speed a tap adds at most, in degrees a frame.</summary>
    [SceneData] public float TapForceDegrees { get; set; } = 5;

    /// <summary>The farthest that a finger turns the wheel in a frame, in degrees.</summary>
    [SceneData] public float MaxSwipePower { get; set; } = 25;

    /// <summary>The part of its speed that a frame takes from a wheel that was pushed. At 1 it stays where the finger leaves it.</summary>
    [SceneData] public float Friction { get; set; } = 1;

    /// <summary>Whether a tap beside the pointer brings the wheel a notch on from there.</summary>
    [SceneData] public bool AdvanceWheelOnTap { get; set; } = true;

    /// <summary>The index of what is at the pointer. Setting another one tells so, with a click.</summary>
    public int SelectedIndex
    {
        get => m_SelectedIndex;
        set => Select(value, isTurning: true);
    }

    public SceneObject? SelectedGameObject =>
        m_SelectedIndex >= 0 && m_SelectedIndex < m_Elements.Count && m_Elements[m_SelectedIndex] is { IsEmpty: false } element ? element.SelectedElement : null;

    /// <summary>How fast the wheel turns, in degrees a frame, counter-clockwise.</summary>
    public float Velocity => m_Spring.Velocity;

    /// <summary>Whether a finger holds the wheel.</summary>
    public bool IsHeld => m_Touch is not null;

    /// <summary>The angle from notch to notch, in degrees.</summary>
    float DetentDisplacement => 360f / Math.Max(DetentCount, 1);

    /// <summary>The fastest that a wheel falls into a notch, in degrees a frame.</summary>
    float MaxVelocity => m_Spring.Damping * LastPush * DetentDisplacement;

    public void SetupView()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        m_TouchArea = FindBelow<TouchArea>(includeInactive: true);
        if (FindBelow<TouchAreaObserver>(includeInactive: true) is not { } observer)
            return;
        observer.TouchDownDelegate = observer.TouchEnterDelegate = OnTouchDown;
        observer.TouchUpDelegate = observer.TouchCancelledDelegate = OnTouchUp;
    }

    public void SetSelectedObject(SceneObject? selectedObject, bool isAnimated)
    {
        int index = IndexOf(selectedObject);
        if (index < 0)
            return;
        Select(index, isTurning: isAnimated);
        ScrollTo(selectedObject, isAnimated);
    }

    /// <summary>Turns until the thing is at the pointer, running or at once.</summary>
    public void ScrollTo(SceneObject? item, bool isAnimated)
    {
        SetupView();
        int index = IndexOf(item);
        if (index < 0 || Signal is not { } signal)
            return;
        m_IsRunningOut = false;
        m_Spring.Target = -index * DetentDisplacement;
        if (!isAnimated)
        {
            m_Spring.Value = m_Spring.Target;
            (signal.Index, signal.Value) = (-index, 0);
        }
        signal.Lock(this, SignalType.Self);
        UpdateLocalElements();
    }

    /// <summary>Turns on to that notch of the signal, if the wheel is free to.</summary>
    public void ScrollTo(int index) => (m_Spring.Target, m_IsRunningOut) = (index * DetentDisplacement, false);

    /// <summary>Takes the wheel out of the child's hand, or gives it back.</summary>
    public void SetLock(bool isLocked)
    {
        CancelTouches();
        m_TouchArea?.IsEnabled = !isLocked;
    }

    public void CancelTouches()
    {
        SetupView();
        if (m_Touch is { } touch && m_TouchArea is { } area)
            OnTouchUp(area, touch);
    }

    public void UpdateView() => UpdateControlView();

    public void UpdateControlView()
    {
        SetupView();
        if (Signal is not { } signal || signal.Context != this)
            return;
        if (signal.Type == SignalType.User)
            FollowFinger();
        else
            ComeToRest();
        signal.Index = GetDetentIndex(m_Spring.Value);
        signal.Value = m_Spring.Value / DetentDisplacement - signal.Index;
        Select(Wrap(-signal.Index, m_Elements.Count), isTurning: m_Spring.Velocity != 0);
        UpdateLocalElements();
        if (signal.Type != SignalType.Self || !m_Spring.IsResting || m_IsRunningOut)
            return;
        if (DetentFlag)
            signal.Value = 0;
        signal.Unlock();
    }

    public void LateUpdateView()
    {
        if (Signal is { } signal && signal.Context != this)
        {
            float before = m_Spring.Value;
            m_Spring.Value = m_Spring.Target = (signal.Index + signal.Value) * DetentDisplacement;
            m_Spring.Velocity = m_Spring.Value - before;
        }
        TurnContent(m_Spring.Value);
    }

    /// <param name="isTurning">Whether the wheel turns there, with a click. One that is made ready jumps there, and clicks for nobody: the room is still dark.</param>
    void Select(int index, bool isTurning)
    {
        if (index == m_SelectedIndex)
            return;
        m_SelectedIndex = index;
        if (SelectedGameObject is { } selected)
            SelectionDidChange?.Invoke(selected);
        if (isTurning && AudioSet is { IsOn: true } ticks)
            ticks.Play(WheelTickAudio);
    }

    void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        if (m_Touch is not null || Signal is not { } signal)
            return;
        if (signal.Context != this || signal.Type != SignalType.User)
            signal.Unlock();
        if (!signal.Lock(this, SignalType.User))
            return;
        m_Touch = touch;
        m_IsRunningOut = false;
        (m_Spring.Velocity, m_Spring.Target) = (0, m_Spring.Value);
    }

    void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (touch != m_Touch)
            return;
        if (Signal is { } signal && signal.Context == this)
        {
            signal.Unlock();
            signal.Lock(this, SignalType.Self);
            m_IsRunningOut = Friction < 1 && Math.Abs(m_Spring.Velocity) > MaxVelocity;
            if (!m_IsRunningOut)
                FallIntoNotch();
            if (touch.IsTap && !m_IsFirstTouch && AdvanceWheelOnTap)
                Tap(touch);
        }
        (m_Touch, m_IsFirstTouch) = (null, false);
    }

    void FollowFinger()
    {
        float theta = Math.Clamp(GetTouchTheta(), -MaxSwipePower, MaxSwipePower);
        m_Spring.Velocity = float.Lerp(m_Spring.Velocity, theta, 0.5f);
        m_Spring.Target = m_Spring.Value += theta;
    }

    void ComeToRest()
    {
        if (m_IsRunningOut)
        {
            m_Spring.Velocity *= 1 - Friction;
            m_Spring.Value += m_Spring.Velocity;
            m_IsRunningOut = Math.Abs(m_Spring.Velocity) > MaxVelocity;
            if (!m_IsRunningOut)
                FallIntoNotch();
            return;
        }
        if (!DetentFlag)
            m_Spring.Target = m_Spring.Value;
        m_Spring.Pull();
    }

    void FallIntoNotch()
    {
        m_Spring.Velocity = Math.Clamp(m_Spring.Velocity, -MaxVelocity, MaxVelocity);
        float landing = (m_Spring.Value + m_Spring.Velocity / m_Spring.Damping) / DetentDisplacement;
        // Only wheels with very few notches are ever fast enough to be carried on into the next one.
        float notch = m_Spring.Velocity > 1 ? MathF.Ceiling(landing) : m_Spring.Velocity < -1 ? MathF.Floor(landing) : MathF.Round(landing);
        m_Spring.Target = notch * DetentDisplacement;
    }

    /// <summary>Nudges the wheel and, beside the pointer, brings on what was tapped.</summary>
    void Tap(Touch touch)
    {
        int way = GetWayFrom(touch);
        float fromNotch = Math.Abs(m_Spring.Value - GetDetentIndex(m_Spring.Value) * DetentDisplacement);
        float force = (1 - Math.Clamp(fromNotch / Math.Max(TapEnvelopeDegrees, float.Epsilon), 0, 1)) * TapForceDegrees;
        m_Spring.Velocity += way > 0 ? force : -force;
        if (way != 0)
            ScrollTo(GetDetentIndex(m_Spring.Value) + way);
    }

    /// <summary>1 when the wheel has to turn counter-clockwise to bring the touched side to the pointer, -1 clockwise, 0 neither.</summary>
    int GetWayFrom(Touch touch)
    {
        if (m_TouchArea?.Camera is not { } camera)
            return 0;
        Vector2 place = (CameraUtils.TouchToWorldPoint(touch, Transform, camera) - Transform.Position).AsVector2();
        (float sin, float cos) = MathF.SinCos(OffsetDegrees * Angles.ToRadians);
        float beside = cos * place.Y - sin * place.X;
        return Math.Abs(beside) > MinTapToScrollDelta ? -Math.Sign(beside) : 0;
    }

    float GetTouchTheta()
    {
        if (m_Touch is not { } touch || m_TouchArea?.Camera is not { } camera)
            return 0;
        return MathUtil.SignedAngle(ToLocal(touch.PreviousPosition), ToLocal(touch.Position));

        Vector3 ToLocal(Vector2 screenPoint) => Transform.ToLocalPoint(CameraUtils.ScreenToWorldPoint(screenPoint, Transform, camera)) with { Z = 0 };
    }

    int GetDetentIndex(float degrees) => (int)MathF.Round(degrees / DetentDisplacement);

    static int Wrap(int index, int count) => count > 0 ? (index % count + count) % count : 0;
}

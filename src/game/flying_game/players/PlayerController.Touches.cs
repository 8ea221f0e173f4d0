using DezoTouch;
using Quillory.Triggers;

namespace Quillory.Players;

// The finger that steers the flyer.
partial class PlayerController : IUnboundSingleTouchObserver
{
    /// <summary>How long a finger rests until a new one gets the flyer, in seconds: it may be the thumb of the hand that holds the device.</summary>
    const float LongestRest = 1;

    /// <summary>How soon each tap of a hand that taps on and on at one place follows the last one, in seconds.</summary>
    const float Soon = 4;

    Touch? m_Touch;

    /// <summary>Where the finger came to rest that has the flyer, in pixels, and when, in game time.</summary>
    (Vector2 Place, float Since) m_Rest;

    /// <summary>When a finger or an action last took the flyer, in game time.</summary>
    float m_TakenAt;

    /// <summary>When a finger last sent the flyer anywhere, in game time.</summary>
    float m_SentAt;

    /// <summary>Where the last finger came down that has called or led the flyer, in pixels, and when, in game time.</summary>
    (Vector2 Place, float At) m_Led = (default, float.NegativeInfinity);

    /// <summary>Where the finger was when the target was last set.</summary>
    Vector3 m_TouchMovedPosition;

    /// <summary>The way from the middle of the flyer to the finger that carries it.</summary>
    Vector3 m_TouchOffset;

    /// <summary>Whether the child has said where the flyer is to be since it last came out of an action. A finger that only waited for it hasn't.</summary>
    public bool IsSentAnew { get; private set; }

    /// <summary>Whether the last finger came down on the flyer and hasn't pulled it: a track that the flyer is on may take it along.</summary>
    internal bool IsTapped { get; private set; }

    /// <summary>Whether the flyer has arrived where it was sent, and nobody has sent it on for some seconds.</summary>
    public bool IsLeftThere(float seconds) => Clock.Now - m_SentAt > seconds && !IsFarFromTarget;

    public Vector3 ScreenToWorldPoint(float screenX, float screenY) => CameraController?.Camera is { } camera
        ? camera.ScreenToScene(new(screenX, screenY, m_PositionCurrent.Z - camera.Transform.Position.Z))
        : m_PositionCurrent;

    public bool OnTouchBegan(Touch touch)
    {
        ResetTimeout();
        if (touch.IsBegan || IsLedOnBy(touch))
            NoteLeader(touch);
        if (State is not (PlayerState.Idle or PlayerState.Move or PlayerState.Timeout) || m_Touch is not null && Clock.Now - m_Rest.Since < LongestRest)
            return false;
        if (m_Touch is { } resting)
        {
            LeaveFinger();
            // To get the flyer back, it has to pull from where it rests.
            (resting.InitialPosition, resting.DistanceMovedInPixels) = (resting.Position, 0);
        }
        (m_Rest, m_TakenAt) = ((touch.Position, Clock.Now), Clock.Now);
        IsSentAnew |= touch.IsBegan;
        Vector3 finger = PointUnder(touch);
        IsTapped = IsDragging = IsNear(finger);
        m_TouchOffset = IsDragging ? (finger - Transform.Position) with { Z = 0 } : Vector3.Zero;
        (m_Touch, m_TouchMovedPosition) = (touch, finger);
        Move(finger - m_TouchOffset);
        NoteSender(touch);
        // The answer comes with this very frame.
        UpdateAnimation(0);
        return true;
    }

    public void OnTouchMoved(Touch touch)
    {
        ResetTimeout();
        if (touch != m_Touch)
            return;
        if (Vector2.Distance(touch.Position, m_Rest.Place) > Inches(Touch.TapInches))
            m_Rest = (touch.Position, Clock.Now);
        Vector3 finger = PointUnder(touch);
        IsDragging |= IsNear(finger);
        IsTapped &= !touch.IsPull;
        if (Vector3.Distance(m_TouchMovedPosition, finger) <= TouchMovedRadius && m_DirectionTarget == PlayerDirection.Front)
            return;
        m_TouchMovedPosition = finger;
        Move(finger - m_TouchOffset);
        NoteSender(touch);
    }

    public void OnTouchEnded(Touch touch) => LetGo(touch);
    public void OnTouchCancelled(Touch touch) => LetGo(touch);

    public bool OnUnboundTouchBegan(Touch touch) => false;

    /// <summary>
    /// A finger that came while the flyer was in an action, or while another one had it, gets it as soon as it is free. An earlier one may only
    /// rest there, and has to pull.
    /// </summary>
    public bool OnUnboundTouchMoved(Touch touch) => (touch.IsPull || m_Touch is null && IsNew(touch)) && OnTouchBegan(touch);

    public bool OnUnboundTouchEnded(Touch touch) => false;
    public bool OnUnboundTouchCancelled(Touch touch) => false;

    /// <summary>Whether a finger has come since the flyer was last taken, by another finger or by an action.</summary>
    internal bool IsNew(Touch touch) => touch.Timestamp > m_TakenAt;

    /// <summary>
    /// Whether a finger has come down soon after the last one that led the flyer, and at the same place. The land moves on under a hand that taps
    /// on and on, which doesn't mean whom it meets there.
    /// </summary>
    internal bool IsLedOnBy(Touch touch) => touch.Timestamp - m_Led.At < Soon && Vector2.Distance(touch.InitialPosition, m_Led.Place) < Inches(Touch.TapInches);

    /// <summary>Notes that a finger has called or led the flyer.</summary>
    internal void NoteLeader(Touch touch) => m_Led = (touch.InitialPosition, touch.Timestamp);

    /// <summary>Whoever only taps the flyer sends it nowhere.</summary>
    void NoteSender(Touch touch)
    {
        if (!IsDragging || touch.IsPull)
            m_SentAt = Clock.Now;
    }

    /// <summary>Lets go of a finger that has steered the flyer, which flies on to where the finger was.</summary>
    void LetGo(Touch touch)
    {
        ResetTimeout();
        if (touch != m_Touch)
            return;
        m_Touch = null;
        // Whoever has held it there doesn't tap on and on. The next tap means whom it meets.
        if (touch.Timestamp == m_Led.At && touch.Duration >= TouchTrigger.HeldSeconds)
            m_Led.At = float.NegativeInfinity;
        IsDragging = false;
        m_TouchOffset = Vector3.Zero;
    }

    /// <summary>Takes the flyer from the finger that steers it, because an action calls, holds or lets out the flyer. The finger is free for others then.</summary>
    void LeaveFinger()
    {
        if (m_Touch is not { } touch)
            return;
        LetGo(touch);
        TouchDispatcher.Instance?.GiveBack(this, touch);
    }

    /// <summary>Lets the middle of the flyer slide under the finger that carries it, while it flies.</summary>
    void UpdateTouchOffset()
    {
        if (m_PositionVelocity.Length() <= 0.0001f)
            return;
        m_TouchOffset *= 0.9f;
        if (m_TouchOffset.Length() <= 0.01f)
            m_TouchOffset = Vector3.Zero;
    }

    /// <summary>Whether a finger lies on the flyer and could carry it.</summary>
    internal bool IsUnder(Touch touch) => State is PlayerState.Idle or PlayerState.Move && IsNear(PointUnder(touch));

    static float Inches(float inches) => inches * DeviceProfile.Current.Screen.Dpi;

    bool IsNear(Vector3 finger) => Vector3.Distance(m_PositionCurrent, finger) < DragRadius;
    Vector3 PointUnder(Touch touch) => ScreenToWorldPoint(touch.Position.X, touch.Position.Y);
}

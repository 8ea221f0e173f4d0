using DezoTouch;

namespace DezoApp.Pastimes;

/// <summary>Flies to where a finger is, leans into its way, and floats about when there is none.</summary>
public sealed partial class FingerFollower : Component, ISingleTouchObserver
{
    const float Pull = 0.012f, Drag = 0.09f;

    Touch? m_Finger;
    Vector2 m_Velocity;
    float m_Side = 1;

    [SceneData] public Camera Camera { get; set; }

    /// <summary>Where it floats when nobody calls it.</summary>
    [SceneData] public Vector2 Home { get; set; }

    /// <summary>In scene units a frame.</summary>
    public Vector2 Velocity => m_Velocity;

    public bool OnTouchBegan(Touch touch)
    {
        m_Finger = touch;
        return true;
    }

    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) => LetGo(touch);
    public void OnTouchCancelled(Touch touch) => LetGo(touch);

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, priority: -10);
    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);

    protected override void Update()
    {
        Vector2 place = Transform.LocalPosition.AsVector2();
        Vector2 goal = m_Finger is { } finger
            ? CameraUtils.TouchToWorldPoint(finger, Transform, Camera).AsVector2()
            : Home + new Vector2(MathF.Sin(Clock.Now * 0.5f) * 1.2f, MathF.Sin(Clock.Now * 1.3f) * 0.35f);
        m_Velocity += (goal - place) * Pull;
        m_Velocity *= 1 - Drag;
        Transform.LocalPosition = new(place + m_Velocity, Transform.LocalPosition.Z);

        // It turns around through its front, like a sheet of paper.
        float wanted = MathF.Abs(m_Velocity.X) > 0.012f ? MathF.Sign(m_Velocity.X) : MathF.Sign(m_Side);
        m_Side += (wanted - m_Side) * 0.2f;
        Transform.LocalScale = new(MathF.Abs(m_Side) < 0.08f ? 0.08f * wanted : m_Side, 1, 1);
        Transform.LocalAngles = new(0, 0, Math.Clamp(m_Velocity.Y * 160, -24, 24) * MathF.Sign(m_Side));
    }

    void LetGo(Touch touch)
    {
        if (m_Finger == touch)
            m_Finger = null;
    }
}

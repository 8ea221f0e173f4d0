namespace Quillory.Environment;

/// <summary>A butterfly that wanders about between the ground and the top of the sky. It flies where it faces.</summary>
public sealed partial class ButterflyController : Component
{
    public enum ButterflyState { Flying, Rotating, RotatingUp, RotatingDown }

    /// <summary>In degrees a second.</summary>
    const float TurnSpeed = 100;

    /// <summary>How long the butterfly takes to turn back at the lowest or the highest point, in seconds.</summary>
    const float TurnDuration = 1;

    /// <summary>The part of a flight that the butterfly flies at full speed. In the rest it slows down.</summary>
    const float FullSpeedPart = 0.8f;

    float m_Elapsed, m_FlightTime, m_TurnLeft, m_TurnDirection;
    Quaternion m_TurnFrom;

    /// <summary>Above this height the butterfly turns back; without a value, above the top of the land.</summary>
    [SceneData] float? m_MaxHeight;
    /// <summary>Below this height the butterfly turns back; without a value, below the scene's ground.</summary>
    [SceneData] float? m_MinHeight;

    [Find] public partial Wrap? Wrap { get; }
    [FindAbove] public partial WrapController? WrapController { get; }

    /// <summary>Whether the butterfly has just turned back, so that it isn't asked to again during this flight.</summary>
    public bool IgnoreBoundaries { get; private set; }

    public float MinHeight => m_MinHeight ??= Transform.Root.Position.Y;
    public float MaxHeight => m_MaxHeight ??= MinHeight + Game.HeightInMeters;

    public ButterflyState State
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            UpdateState();
        }
    }

    protected override void Wake() => State = ButterflyState.Rotating;

    protected override void Update()
    {
        switch (State)
        {
            case ButterflyState.Flying:
                Fly();
                break;
            case ButterflyState.Rotating:
                Turn();
                break;
            default:
                TurnTo(State == ButterflyState.RotatingUp ? 90 : -90);
                break;
        }
    }

    void UpdateState()
    {
        m_Elapsed = 0;
        switch (State)
        {
            case ButterflyState.Flying:
                m_FlightTime = Chance.Range(3f, 5f);
                break;
            case ButterflyState.Rotating:
                (m_TurnDirection, m_TurnLeft) = (Chance.Happens(0.5f) ? 1 : -1, Chance.Range(45f, 120f));
                break;
            default:
                m_TurnFrom = Transform.Rotation;
                break;
        }
    }

    void Fly()
    {
        if (m_Elapsed >= m_FlightTime)
        {
            (IgnoreBoundaries, State) = (false, ButterflyState.Rotating);
            return;
        }
        float speed = MathF.Min(1, (m_FlightTime - m_Elapsed) / (m_FlightTime * (1 - FullSpeedPart)));
        Transform.Rotate(new(0, 0, MathF.Sin(2 * m_Elapsed) * 0.5f));
        if (Wrap is { } wrap)
        {
            wrap.Position += Transform.Right * (speed * Clock.Delta);
            WrapController?.WrapImmediate(wrap);
        }
        m_Elapsed += Clock.Delta;
        if (IgnoreBoundaries)
            return;
        float height = Transform.Position.Y;
        if (height > MaxHeight)
            State = ButterflyState.RotatingDown;
        else if (height < MinHeight)
            State = ButterflyState.RotatingUp;
    }

    void Turn()
    {
        float step = TurnSpeed * Clock.Delta;
        m_TurnLeft -= step;
        Transform.Rotate(new(0, 0, step * m_TurnDirection));
        if (m_TurnLeft <= 0)
            State = ButterflyState.Flying;
    }

    void TurnTo(float angle)
    {
        m_Elapsed += Clock.Delta;
        Transform.Rotation = Quaternion.Slerp(m_TurnFrom, Angles.ToRotation(0, 0, angle), MathF.Min(m_Elapsed / TurnDuration, 1));
        if (m_Elapsed >= TurnDuration)
            (IgnoreBoundaries, State) = (true, ButterflyState.Flying);
    }
}

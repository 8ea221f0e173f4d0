using DezoEasing;

namespace Quillory.Environment;

/// <summary>Eyes that come up to watch the flyer, and go down again.</summary>
public sealed partial class TrackingEyesContainer : Component
{
    /// <summary>In seconds.</summary>
    const float Duration = 0.5f;

    const float SmallScale = 0.5f;

    TrackingEye[]? m_TrackingEyes;
    Vector3 m_LocalStart, m_From;
    float m_Elapsed = Duration;

    /// <summary>Where the eyes look out.</summary>
    [SceneData] public partial Transform? TargetPosition { get; set; }

    public bool HasBeenTriggered { get; private set; }

    /// <summary>Where the eyes hide, also when the land that they are in has gone round since.</summary>
    public Vector3 StartPosition => Transform.Parent?.ToScenePoint(m_LocalStart) ?? m_LocalStart;

    TrackingEye[] TrackingEyes => m_TrackingEyes ??= FindAllBelow<TrackingEye>();

    public void TriggerEyes()
    {
        HasBeenTriggered = true;
        if (TrackingEyes is [{ } first, ..])
            first.Play();
        Move();
    }

    public void HideEyes()
    {
        HasBeenTriggered = false;
        Move();
    }

    protected override void Wake() => m_LocalStart = Transform.LocalPosition;

    protected override void Update()
    {
        if (m_Elapsed >= Duration)
            return;
        m_Elapsed += Clock.Delta;
        float t = m_Elapsed / Duration, scale = float.Lerp(SmallScale, 1, HasBeenTriggered ? t : 1 - t);
        Vector3 from = Transform.Parent?.ToScenePoint(m_From) ?? m_From;
        if (t < 1)
            (Transform.Position, Size) = (HasBeenTriggered ? Back.EaseOut(from, Goal, t) : Back.EaseIn(from, Goal, t), scale);
        else
            Arrive();
    }

    Vector3 Goal => HasBeenTriggered ? TargetPosition?.Position ?? Transform.Position : StartPosition;

    float Size { set => Transform.LocalScale = new(value, value, Transform.LocalScale.Z); }

    /// <summary>Sends the eyes up or down from wherever they are: they can be frightened while they are still on their way.</summary>
    void Move() => (m_From, m_Elapsed) = (Transform.LocalPosition, 0);

    void Arrive()
    {
        (Transform.Position, Size) = (Goal, HasBeenTriggered ? 1 : SmallScale);
        if (HasBeenTriggered)
            return;
        foreach (TrackingEye eye in TrackingEyes)
            eye.OrNull()?.Stop();
    }
}

using DezoAudio;

namespace Quillory.Environment;

/// <summary>The lids of an eye. Open ones blink now and then, and take their partner's along.</summary>
public sealed partial class EyeLidController : Component
{
    public enum EyeLidState { Open, Closed, Blink }

    /// <summary>How far each lid is from the middle of the eye when the eye is shut.</summary>
    const float ClosedHeight = 0.1f;

    /// <summary>In seconds: how long the lids move in a blink, and otherwise; how long a blink keeps them shut; and how much longer an eye waits for its first blink.</summary>
    const float BlinkDuration = 0.05f, MoveDuration = 0.2f, ShutDuration = 0.15f, FirstWait = 1;

    enum Motion { None, Closing, Shut, Opening, Waiting }

    Cached<Transform> m_TopLid, m_BottomLid;
    Motion m_Motion;
    Vector3 m_TopFrom, m_BottomFrom, m_TopTo, m_BottomTo;
    float m_Elapsed, m_Duration;

    /// <summary>The lids of the other eye, which blink with these.</summary>
    [SceneData] public partial EyeLidController? Slave { get; set; }

    public bool IsSlave { get; private set; }

    /// <summary>What the lids do. Told to do something else, they begin from where they are.</summary>
    public EyeLidState State
    {
        get;
        set
        {
            field = value;
            UpdateState();
        }
    }

    /// <summary>Where the upper lid is while the eye is open.</summary>
    public Vector3 TopStart { get; private set; }
    public Vector3 BottomStart { get; private set; }

    [FindBelow] public partial AudioSet? AudioSet { get; }

    Transform TopLid => m_TopLid.Get(this, static self => self.Lid("Top"))!;
    Transform BottomLid => m_BottomLid.Get(this, static self => self.Lid("Bottom"))!;

    public void TurnOn() => State = EyeLidState.Open;
    public void TurnOff() => State = EyeLidState.Closed;
    public void Blink() => State = EyeLidState.Blink;

    protected override void Wake()
    {
        (TopStart, BottomStart) = (TopLid.LocalPosition, BottomLid.LocalPosition);
        Slave?.IsSlave = true;
    }

    protected override void Update()
    {
        if (m_Motion == Motion.None)
            return;
        m_Elapsed += Clock.Delta;
        if (m_Motion is Motion.Closing or Motion.Opening)
            MoveLids(Math.Clamp(m_Elapsed / m_Duration, 0, 1));
        if (m_Elapsed >= m_Duration)
            GoOn();
    }

    Transform Lid(string name) => (SceneObject.FindChild(name) ?? throw new EngineException($"'{Name}' needs a child called '{name}' for its lid.")).Transform;

    void UpdateState()
    {
        if (State == EyeLidState.Open)
            Open(MoveDuration);
        else
            Begin(Motion.Closing, MoveTime, TopLid.LocalPosition with { Y = ClosedHeight }, BottomLid.LocalPosition with { Y = -ClosedHeight });
    }

    float MoveTime => State == EyeLidState.Blink ? BlinkDuration : MoveDuration;

    void Open(float seconds) => Begin(Motion.Opening, seconds, TopStart, BottomStart);

    void Begin(Motion motion, float seconds, Vector3 top, Vector3 bottom)
    {
        m_TopFrom = TopLid.LocalPosition;
        m_BottomFrom = BottomLid.LocalPosition;
        m_TopTo = top;
        m_BottomTo = bottom;
        Begin(motion, seconds);
    }

    void Begin(Motion motion, float seconds = 0)
    {
        m_Motion = motion;
        m_Elapsed = 0;
        m_Duration = seconds;
    }

    void MoveLids(float t)
    {
        TopLid.LocalPosition = t < 1 ? Vector3.Lerp(m_TopFrom, m_TopTo, t) : m_TopTo;
        BottomLid.LocalPosition = t < 1 ? Vector3.Lerp(m_BottomFrom, m_BottomTo, t) : m_BottomTo;
    }

    void GoOn()
    {
        switch (m_Motion)
        {
            case Motion.Closing when State == EyeLidState.Blink:
                Begin(Motion.Shut, ShutDuration);
                break;
            case Motion.Shut:
                Open(BlinkDuration);
                break;
            case Motion.Opening when !IsSlave:
                Begin(Motion.Waiting, Chance.Range(0.2f, 3) + (State == EyeLidState.Blink ? 0 : FirstWait));
                break;
            case Motion.Waiting:
                BlinkTogether();
                break;
            default:
                Begin(Motion.None);
                break;
        }
    }

    void BlinkTogether()
    {
        State = EyeLidState.Blink;
        if (Slave is not { } slave)
            return;
        AudioSet?.Play("Blink");
        slave.State = EyeLidState.Blink;
    }
}

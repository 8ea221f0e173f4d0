using System.Collections;
using DezoEasing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// Has its place on the table and leaves its mark on the paper: under the finger that carries it or, tapped, by itself. Then it goes back
/// to its place. A finger can take it wherever it is.
/// </summary>
public abstract partial class Wanderer : Component, ITouchAreaObserver
{
    /// <summary>In seconds, between the table and the paper.</summary>
    protected const float Way = 0.35f;

    /// <summary>Nearer than all that lies on the table, but not than what fingers hold.</summary>
    const float Nearer = -0.5f;

    Touch? m_Touch;
    Vector3? m_Grip;
    Routine? m_Wandering;

    [FindAbove] protected partial Easel? Easel { get; }

    public bool IsWandering => m_Wandering is { HasEnded: false };

    protected Vector3 Home { get; private set; }

    /// <summary>It isn't in its place.</summary>
    protected bool IsOut => IsWandering || m_Grip is not null;

    public virtual void OnTouchDown(TouchArea touchArea, Touch touch) => m_Touch ??= touch;

    public void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (touch != m_Touch)
            return;
        // One that is tapped on its way goes on.
        if (m_Grip is null && IsWandering)
            m_Touch = null;
        else
            SetOut(m_Grip is null ? Wander() : PutDown());
    }

    public void OnTouchCancelled(TouchArea touchArea, Touch touch)
    {
        if (touch != m_Touch)
            return;
        if (m_Grip is null)
            m_Touch = null;
        else
            SetOut(GoHome());
    }

    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }

    protected override void Wake() => Home = Transform.Position;

    protected override void Update()
    {
        if (m_Touch is not { IsTap: false } touch || Camera.Main is not { } eye)
            return;
        Vector3 finger = CameraUtils.TouchToWorldPoint(touch, Transform, eye);
        if (m_Grip is null)
        {
            m_Wandering?.Stop();
            Lift();
            m_Grip = Transform.Position - finger;
            PickedUp();
        }
        Carry(finger + m_Grip.Value);
    }

    protected override void Disabled() => Lift();

    protected void SetOut(IEnumerator way)
    {
        (m_Touch, m_Grip) = (null, null);
        m_Wandering = StartRoutine(way);
    }

    /// <summary>Tapped, it does by itself what it is for, and goes home.</summary>
    protected abstract IEnumerator Wander();

    /// <summary>A finger begins to carry it.</summary>
    protected virtual void PickedUp() { }

    /// <summary>To the next place on its way, leaving what it leaves.</summary>
    protected virtual void Carry(Vector3 place) => Transform.Position = place with { Z = Home.Z + Nearer };

    /// <summary>The finger that has carried it lets go.</summary>
    protected virtual IEnumerator PutDown() => GoHome();

    /// <summary>From now on it leaves nothing.</summary>
    protected virtual void Lift() { }

    protected IEnumerator GoHome()
    {
        Lift();
        yield return Travel(Home, place => Transform.Position = place);
        Transform.Position = Home;
    }

    /// <summary>The way between the table and the paper.</summary>
    protected virtual IEnumerator Travel(Vector3 to, Action<Vector3> move) => Glide(to, Way, move);

    protected IEnumerator Glide(Vector3 to, float seconds, Action<Vector3> move)
    {
        Vector3 from = Transform.Position;
        for (float since = 0; since < seconds;)
        {
            since = Math.Min(since + Clock.Delta, seconds);
            move(Vector3.Lerp(from, to with { Z = from.Z }, Sine.EaseInOut(0, 1, since / seconds)));
            yield return null;
        }
    }
}

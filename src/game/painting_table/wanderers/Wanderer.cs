using System.Collections;
using DezoEasing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// A thing that has its place on the table and leaves its mark on the paper: under the finger that carries it or, tapped, by itself. Then
/// it goes back to its place. A finger can take it wherever it is.
/// </summary>
public abstract partial class Wanderer : Component, ITouchAreaObserver
{
    /// <summary>How long the way between the table and the paper takes, in seconds.</summary>
    protected const float Way = 0.35f;

    /// <summary>The depth at which it is carried, in units from its place on the table: nearer than all that lies there, but not than what fingers hold.</summary>
    const float Nearer = -0.5f;

    /// <summary>The part of the remaining way to its place in the hand that it goes in each frame. Until a tap has become a pull, the finger is ahead.</summary>
    const float CatchUp = 0.3f;

    Touch? m_Touch;

    /// <summary>Where it was when the finger came down, and where it is now that the finger carries it, both as seen from the finger.</summary>
    Vector3 m_Touched;
    Vector3? m_Grip;
    Routine? m_Wandering;

    /// <summary>Its place on the table, as large as a finger finds it there.</summary>
    Bounds m_Place;

    [FindAbove] protected partial Easel? Easel { get; }

    /// <summary>How long a finger may press it while somebody paints, in seconds, and isn't taken for the painter's hand.</summary>
    protected virtual float LongestPress => Easel.LongestPress;

    public bool IsWandering => m_Wandering is { HasEnded: false };

    protected Vector3 Home { get; private set; }

    /// <summary>Whether it is away from its place on the table.</summary>
    protected bool IsOut => IsWandering || m_Grip is not null;

    /// <summary>Whether a finger came down where this lies when it is at home. It meant this, and not the paper, also while that was out.</summary>
    public bool IsMeantBy(Touch touch) =>
        Camera.Main is { } eye && m_Place.Contains(eye.ScreenToScene(new(touch.InitialPosition, Home.Z - eye.Transform.Position.Z)) with { Z = m_Place.Center.Z });

    public virtual void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        if (m_Touch is not null)
            return;
        m_Touch = touch;
        m_Touched = Transform.Position - PlaceOf(touch);
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (touch != m_Touch)
            return;
        if (m_Grip is not null)
        {
            Carry(PlaceOf(touch) + m_Touched);
            SetOut(PutDown());
        }
        // One that is tapped on its way goes on.
        else if (IsWandering || Easel?.IsResting(touch, LongestPress) == true)
        {
            m_Touch = null;
        }
        else
        {
            SetOut(Wander());
        }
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
    protected override void Start() => m_Place = Find<TouchArea>()?.Bounds ?? default;

    protected override void Update()
    {
        // On its way, whoever holds it stops it. At home, it waits until somebody pulls: small fingers press long, and hands rest there.
        if (m_Touch is not { IsTap: false } touch || !IsOut && !touch.IsPull)
            return;
        Vector3 finger = PlaceOf(touch);
        if (m_Grip is null)
        {
            m_Wandering?.Stop();
            Lift();
            m_Grip = Transform.Position - finger;
            PickedUp();
        }
        m_Grip = Vector3.Lerp(m_Grip.Value, m_Touched, CatchUp);
        Carry(finger + m_Grip.Value);
    }

    protected override void Disabled() => Lift();

    protected void SetOut(IEnumerator way)
    {
        m_Wandering?.Stop();
        (m_Touch, m_Grip) = (null, null);
        m_Wandering = StartRoutine(way);
    }

    /// <summary>Does by itself what it is for, after a tap, and goes home.</summary>
    protected abstract IEnumerator Wander();

    /// <summary>Called when a finger begins to carry it.</summary>
    protected virtual void PickedUp() { }

    /// <summary>Moves it to the next place on its way, where it leaves its mark.</summary>
    protected virtual void Carry(Vector3 place) => Transform.Position = place with { Z = Home.Z + Nearer };

    /// <summary>Runs when the finger that has carried it lets go.</summary>
    protected virtual IEnumerator PutDown() => GoHome();

    /// <summary>Called when it is lifted off the paper; from now on it leaves no mark.</summary>
    protected virtual void Lift() { }

    protected IEnumerator GoHome()
    {
        Lift();
        yield return Travel(Home, place => Transform.Position = place);
        Transform.Position = Home;
    }

    /// <summary>Goes the way between the table and the paper, and hands each place on it to <paramref name="move"/>.</summary>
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

    Vector3 PlaceOf(Touch touch) => Camera.Main is { } eye ? CameraUtils.TouchToWorldPoint(touch, Transform, eye) : Transform.Position;
}

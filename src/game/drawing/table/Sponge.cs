/*
 * A touch that goes down is held in m_Touch, and Update moves the sponge with it; letting go
 * starts a routine that either cleans lane by lane or glides home. Both ways of cleaning end in
 * Wipe, which lays one long line on the easel's surface and keeps it open in m_Line. Lift must
 * close that line before the sponge travels without cleaning. An open line also tells Update that
 * the photo for this drag has been asked for.
 */
using System.Collections;
using DezoAudio;
using DezoDrawing;
using DezoEasing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// Wipes the paper: where a finger drags it or, tapped, by itself from top to bottom. Whatever was worth it has been photographed before.
/// </summary>
public sealed partial class Sponge : Component, ITouchAreaObserver
{
    /// <summary>The touches that paint have other numbers.</summary>
    const int LineNumber = int.MinValue;

    /// <summary>Half of what it cleans at once, and from one lane to the next; in units of the scene.</summary>
    const float Reach = 0.6f, Lane = 0.9f;

    /// <summary>In seconds.</summary>
    const float LaneSeconds = 0.42f, Way = 0.35f;

    const float Lean = 9;

    Touch? m_Touch;
    Routine? m_Wiping;
    Line? m_Line;
    Vector3 m_Home, m_Last;
    float m_Angle;

    [SceneData] public partial PhotoCorner? Photos { get; set; }

    /// <summary>Under it while it is away from its place.</summary>
    [SceneData] public partial ParticleSystem? Foam { get; set; }

    [SceneData] public List<SoundClip> Squeaks { get; set; } = [];

    [FindAbove] partial Easel? Easel { get; }

    /// <summary>
    /// Also true on the way home, so the sponge can't be grabbed again until it has arrived.
    /// </summary>
    public bool IsWiping => m_Wiping is { HasEnded: false };

    public void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        Squeak();
        if (IsWiping || m_Touch is not null)
            return;
        m_Touch = touch;
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        // Touches that came down while the sponge was busy were never taken, so their end must not
        // start a routine.
        if (touch != m_Touch)
            return;
        m_Touch = null;
        m_Wiping = StartRoutine(touch.IsTap ? WipeAll() : GoHome());
    }

    public void OnTouchCancelled(TouchArea touchArea, Touch touch)
    {
        if (touch != m_Touch)
            return;
        m_Touch = null;
        m_Wiping = StartRoutine(GoHome());
    }

    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }

    protected override void Wake() => m_Home = m_Last = Transform.Position;

    protected override void Update()
    {
        if (m_Touch is { IsTap: false } touch && Camera.Main is { } eye)
        {
            // Without a line nothing has been wiped yet: the photo has to come before the first
            // stroke.
            if (m_Line is null)
                Photos?.TakePhotoIfWorthIt();
            Wipe(CameraUtils.TouchToWorldPoint(touch, Transform, eye));
        }
        // Leans away from where it goes.
        float way = Transform.Position.X - m_Last.X;
        // A step of 0.05 to the right aims at half of Lean, 4.5; from upright, the first frame
        // goes a fifth of the way, to 0.9.
        m_Angle = float.Lerp(m_Angle, Math.Clamp(way * 10, -1, 1) * Lean, 0.2f);
        Transform.LocalAngles = new(0, 0, m_Angle);
        m_Last = Transform.Position;
    }

    protected override void Disabled() => Lift();

    IEnumerator WipeAll()
    {
        if (Easel?.Surface is not { } surface || surface.Camera is not { } paper)
            yield break;
        Photos?.TakePhotoIfWorthIt();
        Vector3 middle = paper.Transform.Position with { Z = Transform.Position.Z };
        Vector3 half = new(paper.OrthographicSize * paper.Aspect, paper.OrthographicSize, 0);
        // Rounded up, so that lanes lie at most Lane apart and overlap, as each is twice Reach
        // wide. With half.Y = 5, 8.8 / 0.9 gives 10 steps and 11 lanes, 0.88 apart, from 4.4 above
        // the middle to 4.4 below.
        int lanes = (int)MathF.Ceiling((2 * half.Y - 2 * Reach) / Lane) + 1;
        Vector3 At(int lane, bool isRight) => middle + new Vector3(isRight ? half.X : -half.X, half.Y - float.Lerp(Reach, 2 * half.Y - Reach, lane / (lanes - 1f)), 0);
        yield return Glide(Transform.Position, At(0, isRight: false), Way, isWiping: false);
        for (int lane = 0; lane < lanes; lane++)
        {
            // Each lane begins on the side where the last one ended, which keeps the line
            // unbroken.
            bool toRight = lane % 2 == 0;
            Squeak();
            yield return Glide(At(lane, !toRight), At(lane, toRight), LaneSeconds, isWiping: true);
            if (lane < lanes - 1)
                yield return Glide(At(lane, toRight), At(lane + 1, toRight), Way / 4, isWiping: true);
        }
        Easel.Painted = 0;
        yield return GoHome();
    }

    IEnumerator GoHome()
    {
        Lift();
        yield return Glide(Transform.Position, m_Home, Way, isWiping: false);
    }

    IEnumerator Glide(Vector3 from, Vector3 to, float seconds, bool isWiping)
    {
        for (float since = 0; since < seconds;)
        {
            // Capped, so that the last step lands exactly on the goal whatever the frame rate.
            since = Math.Min(since + Clock.Delta, seconds);
            Vector3 place = Vector3.Lerp(from, to, Sine.EaseInOut(0, 1, since / seconds));
            if (isWiping)
                Wipe(place);
            else
                Transform.Position = place;
            yield return null;
        }
    }

    /// <summary>It paints in the colour of the paper.</summary>
    void Wipe(Vector3 place)
    {
        Transform.Position = place;
        if (Easel is not { Tool: { } tool, Surface: { Transform.Parent: { } paper } surface })
            return;
        // Points and width of the line are in the paper's own units: at a scale of 2, a Reach of
        // 0.6 becomes 0.3.
        float scale = paper.Scale.X;
        LinePoint point = new(surface.Color, paper.ToLocalPoint(place).AsVector2(), Reach / scale);
        if (m_Line is not null)
        {
            m_Line.AddPoint(point);
            return;
        }
        m_Line = tool.CreateLine(LineNumber);
        m_Line.Begin(point, overdraw: 0.02f / scale);
        Foam?.Play();
    }

    void Lift()
    {
        m_Line?.End();
        // Forgetting the line makes the next Wipe begin a new one instead of drawing on from here.
        m_Line = null;
        Foam?.Stop();
    }

    void Squeak()
    {
        if (Squeaks.Count > 0)
            AudioManager.Instance?.Play(Chance.Pick(Squeaks), Transform);
    }
}

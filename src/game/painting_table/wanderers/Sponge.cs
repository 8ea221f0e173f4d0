using System.Collections;
using DezoAudio;
using DezoEasing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// Wipes the paper: where a finger drags it or, tapped, by itself from top to bottom. Whatever was painted there has been photographed before.
/// </summary>
public sealed partial class Sponge : Wanderer
{
    /// <summary>Half the width that the sponge cleans at once, and the longest way from one lane to the next, in units.</summary>
    const float Reach = 0.6f, Lane = 0.9f;

    /// <summary>How near to the sponge fresh paint has to be for a photo, in units: what has its middle there may be wiped next.</summary>
    const float Near = 1.4f;

    /// <summary>How long the sponge takes from one side of the paper to the other, in seconds.</summary>
    const float LaneSeconds = 0.42f;

    /// <summary>The shortest time from one photo to the next while others paint under the sponge, in seconds: nobody needs ten photos of one picture.</summary>
    const float BetweenPhotos = 1.5f;

    /// <summary>In how many steps it gets from one corner to the next when it has no time.</summary>
    const int Steps = 20;

    const float Lean = 9;

    readonly Trail m_Trail = new(int.MinValue);
    Vector3 m_Last;
    float m_Angle, m_Photographed = float.MinValue;

    /// <summary>The corner of its way to which it wipes by itself; none while it doesn't.</summary>
    int? m_Corner;

    [SceneData] public partial PhotoCorner? Photos { get; set; }

    /// <summary>The foam under the sponge while it wipes.</summary>
    [SceneData] public partial ParticleSystem? Foam { get; set; }

    [SceneData] public List<SoundClip> Squeaks { get; set; } = [];

    /// <summary>Nobody wipes what is being painted: the hand that paints has only brushed the sponge.</summary>
    protected override float LongestPress => 0;

    public override void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        Squeak();
        base.OnTouchDown(touchArea, touch);
    }

    protected override void Wake()
    {
        base.Wake();
        m_Last = Transform.Position;
    }

    protected override void Update()
    {
        base.Update();
        // Leans away from where it goes.
        float way = Transform.Position.X - m_Last.X;
        m_Angle = float.Lerp(m_Angle, Math.Clamp(way * 10, -1, 1) * Lean, 0.2f);
        Transform.LocalAngles = new(0, 0, m_Angle);
        m_Last = Transform.Position;
    }

    /// <summary>
    /// Wipes at once what it would wipe by itself in the next seconds: whoever leaves comes back to clean paper, not to half a picture. What isn't on a photo on the disk yet stays.
    /// </summary>
    public void Finish()
    {
        if (Easel is not { IsPhotographed: true, Surface: { } surface } easel || m_Corner is not { } corner || Album.Instance is { IsBusy: true })
        {
            EndTrail(isDone: false);
            return;
        }
        Vector3 from = Transform.Position;
        for (; corner < CountCorners(easel.Paper); corner++)
        {
            Vector3 to = Corner(easel.Paper, corner);
            // A line cuts a corner that has no points near it.
            for (int step = 0; step <= Steps; step++)
                m_Trail.GoOn(easel, Vector3.Lerp(from, to, Sine.EaseInOut(0, 1, (float)step / Steps)), surface.Color, Reach);
            from = to;
        }
        EndTrail(isDone: true);
        if (SceneObject.IsActiveInTree)
            SetOut(GoHome());
    }

    protected override void PickedUp()
    {
        m_Corner = null;
        Foam?.Play();
    }

    protected override void Carry(Vector3 place)
    {
        base.Carry(place);
        if (Easel is not { Surface: { } surface } easel)
            return;
        if (!m_Trail.IsDrawing)
        {
            // A hand that rests on it moves it a little, and only beside the paper.
            if (!easel.Paper.Overlaps(Around(m_Last, place, Reach)))
                return;
            m_Photographed = Clock.Now;
            Photos?.OnWillWipe(isByHand: m_Corner is null, isHalf: false);
            m_Trail.GoOn(easel, m_Last, surface.Color, Reach);
        }
        // While it wipes, others paint on.
        else if (easel.Fresh is { } fresh && fresh.Overlaps(Around(place, place, Near)) && Clock.Now - m_Photographed >= BetweenPhotos)
        {
            m_Photographed = Clock.Now;
            Photos?.OnWillWipe(isByHand: m_Corner is null, isHalf: true);
        }
        m_Trail.GoOn(easel, place, surface.Color, Reach);
    }

    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        Rect paper = easel.Paper;
        yield return Glide(Corner(paper, 0), Way, base.Carry);
        Foam?.Play();
        for (int corner = 1; corner < CountCorners(paper); corner++)
        {
            m_Corner = corner;
            bool isAcross = corner % 2 == 1;
            if (isAcross)
                Squeak();
            yield return Glide(Corner(paper, corner), isAcross ? LaneSeconds : Way / 4, Carry);
        }
        EndTrail(isDone: true);
        yield return GoHome();
    }

    protected override void Lift()
    {
        EndTrail(isDone: false);
        Foam?.Stop();
    }

    /// <summary>Counts the corners of the way from top to bottom: two for each lane across the paper.</summary>
    static int CountCorners(Rect paper) => 2 * ((int)MathF.Ceiling((paper.Height - 2 * Reach) / Lane) + 1);

    /// <summary>Where a corner of that way lies. It begins at the upper left.</summary>
    static Vector3 Corner(Rect paper, int number)
    {
        float down = number / 2 / (CountCorners(paper) / 2 - 1f);
        return new((number + 1) / 2 % 2 == 1 ? paper.Max.X : paper.X, paper.Max.Y - float.Lerp(Reach, paper.Height - Reach, down), 0);
    }

    static Rect Around(Vector3 from, Vector3 to, float reach) =>
        Rect.FromMinMax(Vector2.Min(from.AsVector2(), to.AsVector2()) - new Vector2(reach), Vector2.Max(from.AsVector2(), to.AsVector2()) + new Vector2(reach));

    /// <param name="isDone">Whether it has wiped all of the paper.</param>
    void EndTrail(bool isDone)
    {
        if (!m_Trail.IsDrawing)
            return;
        m_Trail.End();
        Photos?.OnDidWipe(isByHand: m_Corner is null, isDone);
        if (isDone)
            m_Corner = null;
    }

    void Squeak()
    {
        if (Squeaks.Count > 0)
            AudioManager.Instance?.Play(Chance.Pick(Squeaks), Transform);
    }
}

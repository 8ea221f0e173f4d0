using System.Collections;
using DezoAudio;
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

    /// <summary>The shortest time from one photo to the next, in seconds. It holds also while others paint under the sponge: nobody needs ten photos of one picture.</summary>
    const float BetweenPhotos = 1.5f;

    const float Lean = 9;

    readonly Trail m_Trail = new(int.MinValue);
    Vector3 m_Last;
    float m_Angle, m_Photographed = float.MinValue;

    [SceneData] public partial PhotoCorner? Photos { get; set; }

    /// <summary>The foam under the sponge while it wipes.</summary>
    [SceneData] public partial ParticleSystem? Foam { get; set; }

    [SceneData] public List<SoundClip> Squeaks { get; set; } = [];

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

    protected override void PickedUp() => BeginWiping(isLast: false);

    protected override void Carry(Vector3 place)
    {
        base.Carry(place);
        if (Easel is not { Surface: { } surface } easel)
            return;
        // While it wipes, others paint on.
        if (easel.Fresh is { } fresh && fresh.Overlaps(new(place.AsVector2() - new Vector2(Near), new(2 * Near))))
            Photograph(isLast: false);
        m_Trail.GoOn(easel, place, surface.Color, Reach);
    }

    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        Rect paper = easel.Paper;
        int lanes = (int)MathF.Ceiling((paper.Height - 2 * Reach) / Lane) + 1;
        Vector3 At(int lane, bool isRight) => new(isRight ? paper.Max.X : paper.X, paper.Max.Y - float.Lerp(Reach, paper.Height - Reach, lane / (lanes - 1f)), 0);
        yield return Glide(At(0, isRight: false), Way, base.Carry);
        BeginWiping(isLast: true);
        for (int lane = 0; lane < lanes; lane++)
        {
            bool toRight = lane % 2 == 0;
            Squeak();
            yield return Glide(At(lane, toRight), LaneSeconds, Carry);
            if (lane < lanes - 1)
                yield return Glide(At(lane + 1, toRight), Way / 4, Carry);
        }
        Photos?.OnDidWipe();
        yield return GoHome();
    }

    protected override IEnumerator PutDown()
    {
        Photos?.OnDidWipe();
        return base.PutDown();
    }

    protected override void Lift()
    {
        m_Trail.End();
        Foam?.Stop();
    }

    void BeginWiping(bool isLast)
    {
        Photograph(isLast);
        Foam?.Play();
    }

    void Photograph(bool isLast)
    {
        if (Clock.Now - m_Photographed < BetweenPhotos)
            return;
        m_Photographed = Clock.Now;
        Photos?.TakePhotoIfWorthIt(isLast);
    }

    void Squeak()
    {
        if (Squeaks.Count > 0)
            AudioManager.Instance?.Play(Chance.Pick(Squeaks), Transform);
    }
}

using System.Collections;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>A snail with a crayon for a tail: pulled over the paper it draws a line, and left alone with empty paper it scribbles one by itself.</summary>
public sealed partial class Scribbler : Wanderer
{
    const float HalfWidth = 0.05f;

    /// <summary>In seconds: how long it scribbles, and after which quiet it begins without being asked, once.</summary>
    const float Scribble = 3.2f, Patience = 15;

    /// <summary>How far the snail gets while it scribbles, and the radius of its curls, in units.</summary>
    const float Length = 4.2f, Curl = 0.34f;
    const float Curls = 6;

    const float Margin = 1;

    /// <summary>How it creeps: in units a second, by how much it stretches with each push, and how long one takes.</summary>
    const float Speed = 1.5f, Stretch = 0.1f, Push = 0.8f;

    /// <summary>The part of its turn that the snail does in each frame.</summary>
    const float Turn = 0.2f;

    readonly Trail m_Trail = new(int.MinValue + 1);
    float m_Quiet, m_Stretch, m_Ahead = 1;
    bool m_IsUnasked;
    Vector3 m_Drawn;

    /// <summary>The tip of the crayon, where it draws.</summary>
    [SceneData] public partial Transform? Tip { get; set; }

    /// <summary>How fast it draws, in units a second.</summary>
    public float Haste { get; private set; }

    public override void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        m_IsUnasked = false;
        base.OnTouchDown(touchArea, touch);
    }

    protected override void Update()
    {
        base.Update();
        Transform.LocalScale = new(float.Lerp(Transform.LocalScale.X, m_Ahead * (1 + m_Stretch), Turn), 1 - m_Stretch, 1);
        if (TouchDispatcher.Instance is { TouchCount: > 0 })
        {
            m_Quiet = 0;
            // The paper is the child's again.
            if (m_IsUnasked && IsWandering)
                SetOut(GoHome());
            m_IsUnasked = false;
        }
        else if (!IsOut && m_Quiet < Patience && (m_Quiet += Clock.Delta) >= Patience && Easel is { IsBlank: true })
        {
            m_IsUnasked = true;
            SetOut(Wander());
        }
    }

    /// <summary>Scribbles a line to the left, as snails creep, with a curl for each thought.</summary>
    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        Vector3 begin = easel.SomewhereOnPaper(Margin) with { X = easel.Paper.Max.X - Margin };
        yield return Travel(begin, base.Carry);
        for (float since = 0; since < Scribble; since += Clock.Delta)
        {
            float done = since / Scribble, turn = done * Curls * MathF.Tau;
            Carry(begin + new Vector3(-Length * done + Curl * MathF.Sin(turn), Curl * (1 - MathF.Cos(turn)), 0));
            yield return null;
        }
        yield return GoHome();
    }

    protected override void Carry(Vector3 place)
    {
        base.Carry(place);
        if (Easel is not { Crayon: { } crayon } easel || Tip is not { } tip)
            return;
        if (m_Trail.IsDrawing && Clock.Delta > 0)
            Haste = Vector3.Distance(tip.Position, m_Drawn) / Clock.Delta;
        m_Drawn = tip.Position;
        m_Trail.GoOn(easel, m_Drawn, crayon.Color, HalfWidth);
        // What nobody asked for needs no photo, which would push one of the child's off the line.
        if (m_IsUnasked)
            easel.Mark();
        else
            easel.Mark(m_Drawn.AsVector2());
    }

    protected override void Lift()
    {
        Haste = 0;
        m_Trail.End();
    }

    /// <summary>Creeps to a place as a snail does: with one push after the other, and its head in front.</summary>
    protected override IEnumerator Travel(Vector3 to, Action<Vector3> move)
    {
        Vector3 from = Transform.Position, way = to with { Z = from.Z } - from;
        float length = way.Length(), since = 0;
        m_Ahead = way.X > 0 ? -1 : 1;
        try
        {
            for (float done = 0; done < length; since += Clock.Delta)
            {
                float push = MathF.Sin(since / Push * MathF.Tau);
                done = Math.Min(done + Speed * (1 + push) * Clock.Delta, length);
                m_Stretch = push * Stretch;
                move(from + way * (done / length));
                yield return null;
            }
        }
        finally
        {
            (m_Stretch, m_Ahead) = (0, 1);
        }
    }
}

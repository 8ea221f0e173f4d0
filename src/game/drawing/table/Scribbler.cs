using System.Collections;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>Has a crayon for a tail: pulled over the paper it draws a line, and left alone it scribbles one by itself.</summary>
public sealed partial class Scribbler : Wanderer
{
    const float HalfWidth = 0.05f;

    /// <summary>In seconds: how long it scribbles, and after which quiet it begins without being asked, once.</summary>
    const float Scribble = 3.2f, Patience = 15;

    /// <summary>In units: how far it gets meanwhile, and its curls.</summary>
    const float Length = 4.2f, Curl = 0.34f;
    const float Curls = 6;

    const float Margin = 1;

    readonly Trail m_Trail = new(int.MinValue + 1);
    float m_Quiet;
    Vector3 m_Drawn;

    /// <summary>Where it draws.</summary>
    [SceneData] public partial Transform? Tip { get; set; }

    /// <summary>Of its line, in units a second.</summary>
    public float Speed { get; private set; }

    protected override void Update()
    {
        base.Update();
        if (TouchDispatcher.Instance is { TouchCount: > 0 })
            m_Quiet = 0;
        else if (!IsOut && m_Quiet < Patience && (m_Quiet += Clock.Delta) >= Patience)
            SetOut(Wander());
    }

    /// <summary>To the left, as snails creep, with a curl for each thought.</summary>
    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        Vector3 begin = easel.SomewhereOnPaper(Margin) with { X = easel.Paper.Max.X - Margin };
        yield return Glide(begin, Way, base.Carry);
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
            Speed = Vector3.Distance(tip.Position, m_Drawn) / Clock.Delta;
        m_Drawn = tip.Position;
        m_Trail.GoOn(easel, m_Drawn, crayon.Color, HalfWidth);
        easel.Painted += Clock.Delta;
    }

    protected override void Lift()
    {
        Speed = 0;
        m_Trail.End();
    }
}

using System.Collections;
using DezoAudio;

namespace PaperTheatre.Painting;

/// <summary>Somebody who has stepped into the ink: wherever he walks, or is carried, he leaves footprints on the paper.</summary>
public sealed partial class InkyFeet : Wanderer
{
    /// <summary>How far it is from one print to the next, and from the middle of the track to each, in units.</summary>
    const float Step = 0.3f, Beside = 0.09f;

    /// <summary>How high he hops with each step.</summary>
    const float Hop = 0.14f;

    /// <summary>How fast he walks, in units a second, and turns, in radians a second.</summary>
    const float Speed = 3.2f, Turn = 7;

    /// <summary>How near he goes to where he wants to be, in units. Any nearer, he might walk in circles.</summary>
    const float Near = 0.5f;

    const int Visits = 3;
    const float Volume = 0.4f;
    const float Margin = 0.8f;

    Vector2 m_LastStep;
    bool m_IsLeft;

    /// <summary>The print of the left foot: white, with the toes up.</summary>
    [SceneData] public partial Mesh? Left { get; set; }
    [SceneData] public partial Mesh? Right { get; set; }
    [SceneData] public Color Ink { get; set; }

    /// <summary>The sounds of the steps, heard with each left foot.</summary>
    [SceneData] public List<SoundClip> Voices { get; set; } = [];

    protected override void PickedUp() => m_LastStep = Transform.Position.AsVector2();

    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        PickedUp();
        float heading = MathF.PI / 4;
        for (int visit = 0; visit <= Visits; visit++)
        {
            Vector2 goal = (visit < Visits ? easel.SomewhereOnPaper(Margin) : Home).AsVector2(), place = m_LastStep;
            for (Vector2 way = goal - place; way.Length() > Near; way = goal - place)
            {
                float turn = MathF.IEEERemainder(MathF.Atan2(way.Y, way.X) - heading, MathF.Tau), most = Turn * Clock.Delta;
                heading += Math.Clamp(turn, -most, most);
                place += new Vector2(MathF.Cos(heading), MathF.Sin(heading)) * Speed * Clock.Delta;
                Carry(new(place, 0));
                yield return null;
            }
        }
        yield return GoHome();
    }

    protected override void Carry(Vector3 place)
    {
        Vector2 way = place.AsVector2() - m_LastStep;
        float length = way.Length();
        base.Carry(place + new Vector3(0, Hop * MathF.Sin(Math.Min(length / Step, 1) * MathF.PI), 0));
        if (length < Step)
            return;
        Vector2 ahead = way / length;
        // Looks to where he goes; straight up or down, he doesn't turn round.
        if (Math.Abs(ahead.X) > 0.3f)
            Transform.LocalScale = new(MathF.CopySign(1, ahead.X), 1, 1);
        for (; length >= Step; length -= Step)
        {
            m_LastStep += ahead * Step;
            Print(ahead);
        }
    }

    protected override void Lift() => Transform.LocalScale = Vector3.One;

    void Print(Vector2 ahead)
    {
        m_IsLeft = !m_IsLeft;
        Vector2 foot = m_LastStep + new Vector2(-ahead.Y, ahead.X) * (m_IsLeft ? Beside : -Beside);
        if ((m_IsLeft ? Left : Right) is { } print)
            Easel?.Print(print, Ink, new(foot, 0), float.RadiansToDegrees(MathF.Atan2(ahead.Y, ahead.X)) - 90, 1);
        if (m_IsLeft && Voices.Count > 0 && AudioManager.Instance?.Play(Chance.Pick(Voices), Transform) is { } voice)
            voice.Source.Volume = Volume;
    }
}

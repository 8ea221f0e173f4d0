using DezoCore.Assignables;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Closes the eyes for a moment, now and then, and sometimes twice. Nothing else of the face changes.</summary>
public sealed partial class Blink : Component, IRigBehaviour, ISerializeFace, IAssignable<Face>
{
    const int StepsForFrame = 2;

    FaceExpression? m_Interrupted;
    float m_NextTime;
    int m_Step;

    [SceneData] public partial Face? Face { get; set; }

    /// <summary>The eyes as they close, from nearly open to shut. They open the same way back.</summary>
    [SceneData] public Mesh?[] Lids { get; set; } = [];

    public void Assign(Face value) => Face = value;

    public void Activate() => m_NextTime = Clock.Now + Chance.Range(0.5f, 4f);

    public void Deactivate()
    {
        if (m_Interrupted is not null && Face is { } face)
            End(face);
    }

    public void UpdateBehaviour()
    {
        if (Clock.Now < m_NextTime || Face is not { Expression: { } expression } face)
            return;
        // Another face begins with open eyes, and closed ones can't blink.
        if (m_Interrupted is not null && m_Interrupted != expression || expression.GetMesh(FacePartKey.Pupil) is null)
        {
            Rest();
            return;
        }
        m_Interrupted = expression;
        int frame = m_Step++ / StepsForFrame, last = 2 * Lids.Length - 2;
        if (frame > last)
        {
            End(face);
            return;
        }
        foreach (Eye eye in face.OwnEyes)
        {
            eye.SetShapeMesh(Lids[Math.Min(frame, last - frame)]);
            eye.Pupil?.Mesh = null;
        }
    }

    void End(Face face)
    {
        if (face.Expression == m_Interrupted)
        {
            foreach (Eye eye in face.OwnEyes)
            {
                eye.SetShapeMesh(m_Interrupted?.GetMesh(FacePartKey.Eye));
                eye.Pupil?.Mesh = m_Interrupted?.GetMesh(FacePartKey.Pupil);
            }
        }
        Rest();
    }

    void Rest()
    {
        (m_Interrupted, m_Step) = (null, 0);
        m_NextTime = Clock.Now + (Chance.Happens(0.2f) ? 0.1f : Chance.Range(3f, 6f));
    }
}

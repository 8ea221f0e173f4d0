using DezoEasing;

namespace Quillory.Environment;

/// <summary>A leaf that comes down in swings, and begins anew at the branch when it has reached the ground.</summary>
public sealed class LeafMove : Component
{
    /// <summary>The height in the scene at which a leaf begins anew, in metres. It is below the grass.</summary>
    const float Ground = -1;

    float m_Gravity, m_SwingAngle, m_StartAngle, m_EndAngle;
    int m_SwingCounter, m_SwingLength;

    protected override void Start()
    {
        m_Gravity = Chance.Range(-0.02f, -0.01f);
        m_SwingLength = Chance.Range(75, 100);
        m_SwingAngle = Chance.Range(30f, 45f);
        m_StartAngle = Chance.Happens(0.5f) ? m_SwingAngle : -m_SwingAngle;
        m_EndAngle = -m_StartAngle;
        RandomlyFlip();
    }

    protected override void Update()
    {
        Transform.Position += Transform.ToSceneDirection(new(0, m_Gravity, 0));
        Swing();
        if (Transform.Position.Y >= Ground)
            return;
        Transform.LocalPosition = Vector3.Zero;
        RandomlyFlip();
    }

    void Swing()
    {
        if (m_SwingCounter < m_SwingLength)
        {
            m_SwingCounter++;
            Transform.Angles = new(0, 0, Cubic.EaseInOut(m_StartAngle, m_EndAngle, (float)m_SwingCounter / m_SwingLength));
            return;
        }
        m_SwingCounter = 0;
        m_StartAngle = -m_StartAngle;
        m_EndAngle = -m_EndAngle;
    }

    void RandomlyFlip()
    {
        if (Chance.Happens(0.5f))
            Transform.LocalScale = -Transform.LocalScale;
    }
}

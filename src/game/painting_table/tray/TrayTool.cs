using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>A tool in the tray. Touched, it hops up and shivers; what is chosen stays a little higher than the others.</summary>
public abstract partial class TrayTool : Component, ITouchAreaObserver
{
    const float Stiffness = 260, Damping = 13, Hop = 2.2f;

    /// <summary>How far a tool shivers when it is touched, in degrees, for how many seconds, and how often to and fro.</summary>
    const float Shiver = 4, ShiverSeconds = 0.4f, ShiverTimes = 3;

    float m_Home, m_Height, m_Speed, m_Touched = float.MinValue;

    /// <summary>How much higher it stands when it is chosen.</summary>
    [SceneData] public float Lift { get; set; }

    /// <summary>The glow behind the tool, seen only while it is chosen.</summary>
    [SceneData] public partial SceneObject? Glow { get; set; }

    [FindAbove] protected partial Easel? Easel { get; }

    public bool IsChosen
    {
        get;
        set
        {
            field = value;
            Glow?.IsActive = value;
        }
    }

    public void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        (m_Speed, m_Touched) = (Hop, Clock.Now);
        Choose();
    }

    public void OnTouchUp(TouchArea touchArea, Touch touch) { }
    public void OnTouchEnter(TouchArea touchArea, Touch touch) { }
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) { }

    protected abstract void Choose();

    protected override void Wake() => m_Home = Transform.LocalPosition.Y;

    protected override void Copied(Component original) => Transform.LocalPosition -= new Vector3(0, ((TrayTool)original).m_Height, 0);

    protected override void Update()
    {
        m_Speed += ((IsChosen ? Lift : 0) - m_Height) * Stiffness * Clock.Delta;
        m_Speed *= MathF.Exp(-Damping * Clock.Delta);
        m_Height += m_Speed * Clock.Delta;
        Transform.LocalPosition = Transform.LocalPosition with { Y = m_Home + m_Height };
        float shivered = Math.Min((Clock.Now - m_Touched) / ShiverSeconds, 1);
        Transform.LocalAngles = new(0, 0, Shiver * (1 - shivered) * MathF.Sin(shivered * ShiverTimes * MathF.Tau));
    }
}

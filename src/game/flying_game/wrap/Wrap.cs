namespace Quillory;

/// <summary>A thing of the land. It has a place in every lap, and is drawn at the one that is nearest to the camera.</summary>
public sealed partial class Wrap : Component
{
    Vector3 m_Position, m_DisplayPosition;

    /// <summary>Whether the thing belongs to a layer behind the plane. The camera sees more there, and a lap is longer in proportion.</summary>
    [SceneData] public bool UseZ { get; set; }

    /// <summary>The thing's place in the lap. Whoever moves the thing changes this.</summary>
    public Vector3 Position
    {
        get => m_Position;
        set
        {
            if (value == m_Position)
                return;
            Vector3 way = value - m_Position;
            m_Position = value;
            DisplayPosition += way;
        }
    }

    /// <summary>Where the thing is drawn, some whole laps away from its place.</summary>
    public Vector3 DisplayPosition
    {
        get => m_DisplayPosition;
        set
        {
            if (value == m_DisplayPosition)
                return;
            m_DisplayPosition = value;
            Transform.Position = value;
        }
    }

    [FindAbove] public partial GameController? GameController { get; }

    protected override void Wake() => m_Position = m_DisplayPosition = Transform.Position;
    protected override void Enabled() => GameController?.WrapController?.Add(this);
    protected override void Disabled() => GameController?.WrapController?.Remove(this);
}

namespace Quillory;

/// <summary>A thing of the land that is there in every lap: it is drawn where the camera is nearest to one of its places.</summary>
public sealed partial class Wrap : Component
{
    Vector3 m_Position, m_DisplayPosition;

    /// <summary>A layer behind the plane. Its lap is as much longer as the camera sees more there.</summary>
    [SceneData] public bool UseZ { get; set; }

    /// <summary>Its place in the lap. Whatever moves moves this.</summary>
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

    /// <summary>Where it is drawn, some whole laps away.</summary>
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

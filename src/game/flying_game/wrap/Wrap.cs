namespace Quillory;

/// <summary>A thing of the land that is there in every lap: it is drawn where the camera is nearest to one of its places.</summary>
public sealed partial class Wrap : Component
{
    Vector3 m_Position, m_DisplayPosition;

    /// <summary>Whether the thing belongs to a layer behind the plane, whose lap is as much longer as the camera sees more there.</summary>
    [SceneData] public bool UseZ { get; set; }

    /// <summary>The thing's place in the lap. Whatever moves moves this.</summary>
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

namespace Stagehand.UI;

/// <summary>
/// The usual look of a control: it gives way under the finger in the same frame, springs back when it is let go, and is pale
/// while it can't be used.
/// </summary>
public sealed partial class ControlLook : Component
{
    const float Stiffness = 0.2f, Damping = 0.7f;
    Control? m_Control;
    ControlState m_Shown;
    float m_Size = 1, m_Speed;

    /// <summary>What all colours of the control are multiplied with under the finger.</summary>
    [SceneData] public Color PressedTint { get; set; } = new(0.95f, 0.93f, 0.95f);
    [SceneData] public Color DisabledTint { get; set; } = new(1, 1, 1, 0.4f);

    /// <summary>How large the control is under the finger; 1 is its usual size.</summary>
    [SceneData] public float PressedSize { get; set; } = 0.92f;

    /// <summary>How large the control is while it has the keys; 1 is its usual size. A field shows that by its caret.</summary>
    [SceneData] public float FocusedSize { get; set; } = 1.06f;

    protected override void Start() => m_Control = Find<Control>();

    protected override void LateUpdate()
    {
        if (m_Control is null)
            return;
        ControlState state = m_Control.State;
        if (state != m_Shown)
            Show(state);
        Spring(state == ControlState.Pressed ? PressedSize : m_Control is not InputField && m_Control.IsFocused ? FocusedSize : 1);
    }

    protected override void Disabled()
    {
        Show(ControlState.Normal);
        Resize(1);
        m_Speed = 0;
    }

    void Show(ControlState state)
    {
        m_Shown = state;
        Color tint = state switch { ControlState.Pressed => PressedTint, ControlState.Disabled => DisabledTint, _ => Color.White };
        foreach (Graphic graphic in FindAllBelow<Graphic>(includeInactive: true))
            graphic.Tint = tint;
    }

    void Spring(float size)
    {
        if (m_Speed == 0 && m_Size == size)
            return;
        m_Speed = (m_Speed + (size - m_Size) * Stiffness) * Damping;
        bool isThere = MathF.Abs(m_Speed) < 0.0005f && MathF.Abs(size - m_Size) < 0.001f;
        if (isThere)
            m_Speed = 0;
        Resize(isThere ? size : m_Size + m_Speed);
    }

    /// <summary>Gives the control a size, where 1 is its usual one. The object's scale is only multiplied, so whatever else sets it keeps its say.</summary>
    void Resize(float size)
    {
        Transform.LocalScale *= size / m_Size;
        m_Size = size;
    }
}

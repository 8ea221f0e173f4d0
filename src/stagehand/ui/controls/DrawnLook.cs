namespace Stagehand.UI;

/// <summary>How a thing looks at rest, under the finger, and when it can't be used. What has no drawing of its own looks as at rest.</summary>
[SceneData]
public readonly partial record struct StateDrawings(Mesh? Rest, Mesh? Pressed = null, Mesh? Disabled = null)
{
    public Mesh? For(ControlState state) => state switch { ControlState.Pressed => Pressed, ControlState.Disabled => Disabled, _ => Rest } ?? Rest;
}

/// <summary>Gives a control a drawing for each of its states, and shows whether it has the keys. What stands on a button sinks with it.</summary>
public sealed partial class DrawnLook : Component
{
    Control? m_Control;
    Toggle? m_Toggle;
    (ControlState State, bool IsOn, bool IsFocused)? m_Shown;
    float m_Sunk;

    [SceneData] public MeshImage? Image { get => field.OrNull(); set; }
    [SceneData] public StateDrawings Drawings { get; set; }

    /// <summary>The drawings of a toggle that is on.</summary>
    [SceneData] public StateDrawings DrawingsWhenOn { get; set; }

    /// <summary>The object that is seen while the control has the keys.</summary>
    [SceneData] public SceneObject? Focus { get => field.OrNull(); set; }

    /// <summary>What stands on the control, such as the text of a button.</summary>
    [SceneData] public Transform? Content { get => field.OrNull(); set; }

    /// <summary>How far <see cref="Content"/> sinks under the finger.</summary>
    [SceneData] public float Sink { get; set; } = 4;

    /// <summary>The colour of the texts below <see cref="Content"/> when the control can't be used.</summary>
    [SceneData] public Color DisabledText { get; set; } = new(0.56f, 0.61f, 0.61f);

    protected override void Enabled()
    {
        m_Control = Find<Control>();
        m_Toggle = m_Control as Toggle;
        m_Shown = null;
        Follow();
    }

    protected override void LateUpdate() => Follow();

    void Follow()
    {
        if (m_Control is null)
            return;
        (ControlState State, bool IsOn, bool IsFocused) now = (m_Control.State, m_Toggle is { Value: true }, m_Control.IsFocused);
        if (m_Shown == now)
            return;
        bool isNewState = m_Shown?.State != now.State;
        m_Shown = now;
        Image?.Drawing = (now.IsOn && DrawingsWhenOn.Rest is not null ? DrawingsWhenOn : Drawings).For(now.State);
        Focus?.IsActive = now.IsFocused;
        if (isNewState)
            MoveContent(now.State);
    }

    void MoveContent(ControlState state)
    {
        if (Content is not { } content)
            return;
        float sunk = state == ControlState.Pressed ? Sink : 0;
        content.AnchoredPosition += new Vector2(0, m_Sunk - sunk);
        m_Sunk = sunk;
        foreach (Label label in content.FindAllBelow<Label>(includeInactive: true))
            label.Tint = state == ControlState.Disabled ? Towards(label.Color) : Color.White;
    }

    /// <summary>The tint that makes <see cref="DisabledText"/> of a text's own colour.</summary>
    Color Towards(Color from) => new(DisabledText.R / Math.Max(from.R, 0.01f), DisabledText.G / Math.Max(from.G, 0.01f), DisabledText.B / Math.Max(from.B, 0.01f));
}

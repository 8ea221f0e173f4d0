using Stagehand.UI;

namespace DezoStore;

/// <summary>A toggle with one label for on and one for off, which say the same in different looks.</summary>
public partial class TextSwapToggle : Component
{
    [SceneData] internal Label? m_OffTextGraphic;
    [SceneData] internal Label? m_OnTextGraphic;
    Toggle? m_Toggle;

    public Label? OffTextGraphic => m_OffTextGraphic.OrNull();
    public Label? OnTextGraphic => m_OnTextGraphic.OrNull();
    public Action<TextSwapToggle>? OnValueChangedAction { get; set; }

    /// <summary>The text of both labels.</summary>
    public virtual string Text
    {
        set
        {
            OffTextGraphic?.Text = value;
            OnTextGraphic?.Text = value;
        }
    }

    public new bool IsOn
    {
        get => Toggle is { Value: true };
        set => Toggle?.Value = value;
    }

    Toggle? Toggle => m_Toggle = m_Toggle.OrNull() ?? Find<Toggle>();

    protected virtual void OnAwake() { }
    protected virtual void OnWillDestroy() { }

    protected sealed override void Wake()
    {
        Toggle?.ValueChanged += OnValueChanged;
        OnAwake();
    }

    protected sealed override void Destroyed()
    {
        OnWillDestroy();
        m_Toggle.OrNull()?.ValueChanged -= OnValueChanged;
        OnValueChangedAction = null;
    }

    void OnValueChanged(bool isOn)
    {
        OffTextGraphic?.SceneObject.IsActive = !isOn;
        OnTextGraphic?.SceneObject.IsActive = isOn;
        OnValueChangedAction?.Invoke(this);
    }
}

/// <summary>Gives a graphic one colour while the toggle beside it is on, and another while it is off.</summary>
public sealed partial class SetGraphicColorOnToggleValueChanged : Component
{
    [SceneData] internal Graphic? m_Graphic;
    [SceneData] internal Color m_OffColor;
    [SceneData] internal Color m_OnColor;

    [Find] partial Toggle? Toggle { get; }

    [ListensTo(nameof(Toggle), nameof(Stagehand.UI.Toggle.ValueChanged))]
    public void OnToggleValueChanged(bool isOn) => m_Graphic.OrNull()?.Color = isOn ? m_OnColor : m_OffColor;

    protected override void Enabled()
    {
        if (Toggle is { } toggle)
            OnToggleValueChanged(toggle.Value);
    }
}

namespace Stagehand.UI;

/// <summary>Shows one object while the toggle beside it is on, and another while it is off.</summary>
public sealed partial class ToggleLook : Component
{
    Toggle? m_Toggle;

    [SceneData] public SceneObject? On { get => field.OrNull(); set; }
    [SceneData] public SceneObject? Off { get => field.OrNull(); set; }

    protected override void Enabled()
    {
        m_Toggle = Find<Toggle>();
        if (m_Toggle is null)
            return;
        m_Toggle.ValueChanged += Show;
        Show(m_Toggle.Value);
    }

    protected override void Disabled()
    {
        if (m_Toggle is not null)
            m_Toggle.ValueChanged -= Show;
    }

    void Show(bool isOn)
    {
        if (On is { } on)
            on.IsActive = isOn;
        if (Off is { } off)
            off.IsActive = !isOn;
    }
}

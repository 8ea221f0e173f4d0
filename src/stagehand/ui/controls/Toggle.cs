namespace Stagehand.UI;

/// <summary>A control that is either on or off, and changes with a click.</summary>
public sealed partial class Toggle : Control, IPointerClick
{
    bool m_Value;

    /// <summary>Told whenever the value has become another, whoever set it. Setting it to null takes every listener away.</summary>
    public Action<bool>? ValueChanged { get; set; }

    /// <summary>Whether the toggle is on.</summary>
    [SceneData]
    public bool Value
    {
        get => m_Value;
        set
        {
            if (value == m_Value)
                return;
            m_Value = value;
            if (value)
                Group?.SwitchOffOthers(this);
            ValueChanged?.Invoke(value);
        }
    }

    /// <summary>The group of which the toggle is part: of all its toggles, one at most is on.</summary>
    [SceneData]
    public ToggleGroup? Group
    {
        get => field.OrNull();
        set
        {
            Group?.Leave(this);
            field = value;
            if (IsOn)
                value?.Join(this);
        }
    }

    public void PointerClick(PointerEvent pointer)
    {
        if (CanBeUsed && !(m_Value && Group is { AllowsNone: false }))
            Value = !m_Value;
    }

    protected override void Enabled()
    {
        base.Enabled();
        Group?.Join(this);
    }

    protected override void Disabled()
    {
        base.Disabled();
        Group?.Leave(this);
    }
}

/// <summary>Keeps all but one of its toggles off.</summary>
public sealed partial class ToggleGroup : Component
{
    readonly List<Toggle> m_Toggles = [];

    /// <summary>Whether a click on the one that is on switches it off.</summary>
    [SceneData] public bool AllowsNone { get; set; }

    public IReadOnlyList<Toggle> Toggles => m_Toggles;

    public void SwitchAllOff() => SwitchOffOthers(null);

    internal void Join(Toggle toggle)
    {
        if (m_Toggles.Contains(toggle))
            return;
        m_Toggles.Add(toggle);
        if (toggle.Value)
            SwitchOffOthers(toggle);
    }

    internal void Leave(Toggle toggle) => m_Toggles.Remove(toggle);

    internal void SwitchOffOthers(Toggle? one)
    {
        for (int i = 0; i < m_Toggles.Count; i++)
        {
            if (m_Toggles[i] != one)
                m_Toggles[i].Value = false;
        }
    }
}

using System.Reflection;

namespace DezoStore;

/// <summary>The states in which a stand-in can be made, and the one that is chosen.</summary>
public sealed class DefaultValueProvider(Type type, int defaultIndex)
{
    readonly List<PropertyInfo> m_DefaultValues = [];

    public Type Type { get; } = type;
    public int DefaultIndex { get; set; } = defaultIndex;

    public int SelectedIndex
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            OnSelectedDefaultValueChangedAction?.Invoke(value);
        }
    } = defaultIndex;

    public Action<int>? OnSelectedDefaultValueChangedAction { get; set; }

    public PropertyInfo[] DefaultValues => [.. m_DefaultValues];
    public string[] DefaultValueNames => [.. m_DefaultValues.Select(static preset => preset.Name)];

    public string[] DefaultValueLabels =>
        [.. m_DefaultValues.Select(static preset => preset.GetCustomAttribute<DefaultValueAttribute>() is { DisplayLabel.Length: > 0 } mark ? mark.DisplayLabel : preset.Name)];

    public PropertyInfo? SelectedProperty => m_DefaultValues.ElementAtOrDefault(SelectedIndex);

    public void AddOption(PropertyInfo preset) => m_DefaultValues.Add(preset);

    /// <summary>The index of the state of that name; -1 for a name that there isn't.</summary>
    public int GetDefaultValueIndex(string name) => m_DefaultValues.FindIndex(preset => preset.Name == name);

    public void Reset() => SelectedIndex = DefaultIndex;
}

using System.Reflection;

namespace DezoStore;

/// <summary>Makes stand-ins for what isn't there while pages are tried out, in the state that a developer has chosen for each kind.</summary>
public static class MockDefaultValueUtil
{
    static readonly PerSession<Dictionary<Type, DefaultValueProvider>> s_DefaultValueProviders = new(static () => []);
    static readonly PerSession<Action<Type, int>?> s_OnDefaultValueChanged = new();

    public static event Action<Type, int>? OnDefaultValueChanged
    {
        add => s_OnDefaultValueChanged.Value += value;
        remove => s_OnDefaultValueChanged.Value -= value;
    }

    /// <summary>The states for each kind of stand-in that has been asked for.</summary>
    public static IReadOnlyDictionary<Type, DefaultValueProvider> DefaultValueProviders => s_DefaultValueProviders.Value;

    public static DefaultValueProvider GetDefaultValueProvider<T>() => GetDefaultValueProvider(typeof(T));

    public static DefaultValueProvider GetDefaultValueProvider(Type type)
    {
        if (!s_DefaultValueProviders.Value.TryGetValue(type, out DefaultValueProvider? provider))
            s_DefaultValueProviders.Value[type] = provider = FindPresets(type);
        return provider;
    }

    public static int GetDefaultValueIndex<T>() => GetDefaultValueProvider<T>().SelectedIndex;

    public static void SetDefaultValue<T>(int index)
    {
        GetDefaultValueProvider<T>().SelectedIndex = index;
        s_OnDefaultValueChanged.Value?.Invoke(typeof(T), index);
    }

    /// <summary>Chooses a state by its name. A name that there isn't changes nothing.</summary>
    public static void SetDefaultValue<T>(string name)
    {
        if (GetDefaultValueProvider<T>().GetDefaultValueIndex(name) is >= 0 and var index)
            SetDefaultValue<T>(index);
    }

    /// <summary>Makes a new stand-in in the state that is chosen; none of a kind that has no presets.</summary>
    public static T? Create<T>() where T : class => Create(typeof(T)) as T;

    public static object? Create(Type type) => GetDefaultValueProvider(type).SelectedProperty?.GetValue(null);
    public static object? Create(Type type, string name) => Array.Find(GetDefaultValueProvider(type).DefaultValues, preset => preset.Name == name)?.GetValue(null);

    public static void ResetAllDefaultValueProviders()
    {
        foreach (DefaultValueProvider provider in s_DefaultValueProviders.Value.Values)
            provider.Reset();
    }

    static DefaultValueProvider FindPresets(Type type)
    {
        DefaultValueProvider provider = new(type, 0);
        foreach (PropertyInfo preset in type.Assembly.GetTypes()
            .SelectMany(static owner => owner.GetProperties(BindingFlags.Static | BindingFlags.Public | BindingFlags.DeclaredOnly)).OrderBy(static preset => preset.MetadataToken))
        {
            if (preset.PropertyType != type || preset.GetCustomAttribute<DefaultValueAttribute>() is not { } mark)
                continue;
            provider.AddOption(preset);
            if (mark.IsPreselected)
                provider.SelectedIndex = provider.DefaultIndex = provider.DefaultValues.Length - 1;
        }
        return provider;
    }
}

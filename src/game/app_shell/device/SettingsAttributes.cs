using System.Reflection;
using DezoApp.Project;

namespace DezoApp.Content;

/// <summary>Marks what the build writes into the settings page of the device. A static method of the given class says how it looks.</summary>
public abstract class iOSSettingsAttribute<TConfig>(Type type, string configMethodName) : Attribute where TConfig : struct
{
    public Type Type { get; } = type;
    public string ConfigMethodName { get; } = configMethodName;

    /// <summary>How the marked setting looks on the page. It is asked for once, unless the answer was empty.</summary>
    public TConfig Config
    {
        get
        {
            if (EqualityComparer<TConfig>.Default.Equals(field, default))
                field = (TConfig)Type.GetMethod(ConfigMethodName, BindingFlags.Static | BindingFlags.NonPublic)!.Invoke(null, null)!;
            return field;
        }
    }
}

public sealed class iOSSettingsGroupAttribute(Type type, string configMethodName) : iOSSettingsAttribute<iOSSettingsGroupConfig>(type, configMethodName);

public sealed class iOSToggleSwitchAttribute(Type type, string configMethodName) : iOSSettingsAttribute<iOSToggleSwitchConfig>(type, configMethodName);

public sealed class iOSMultiValueAttribute(Type type, string configMethodName) : iOSSettingsAttribute<iOSMultiValueConfig>(type, configMethodName);

public sealed class iOSCompositeOnlyAttribute : Attribute
{
    public bool IsZumaraProject => ProjectInfo.Instance is { IsCompositeProject: true };
}

public sealed class iOSStandaloneOnlyAttribute : Attribute
{
    public bool IsZumaraProject => ProjectInfo.Instance is { IsStandaloneProject: true };
}

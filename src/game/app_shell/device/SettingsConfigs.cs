namespace DezoApp.Content;

/// <summary>A group of the app on the settings page of the device. Titles are by language.</summary>
public readonly record struct iOSSettingsGroupConfig(int Priority, string TitleKey, Dictionary<string, string> TitleLocalization);

public readonly record struct iOSToggleSwitchConfig(bool DefaultValue, string TitleKey, Dictionary<string, string> TitleLocalization);

public readonly record struct iOSMultiValueConfig(string TitleKey, Dictionary<string, string> TitleLocalization, Dictionary<string, string> Values);

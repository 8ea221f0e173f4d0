using System.Text.Json;

namespace DezoUtils;

/// <summary>AppVersion is written, and found, as app_version.</summary>
public sealed class UnderscoreLowerCasePropertyNameContractResolver : JsonNamingPolicy
{
    public override string ConvertName(string name) => name.PascalToUnderscoreCase();
}

/// <summary>app_version is written, and found, as AppVersion.</summary>
public sealed class PascalCasePropertyNameContractResolver : JsonNamingPolicy
{
    public override string ConvertName(string name) => name.UnderscoreWordsToPascalCase();
}

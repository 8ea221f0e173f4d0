using System.Text.Json;

namespace DezoUtils;

/// <summary>Names members as the web services do: AppVersion is written, and found, as app_version.</summary>
public sealed class UnderscoreLowerCasePropertyNameContractResolver : JsonNamingPolicy
{
    public override string ConvertName(string name) => name.PascalToUnderscoreCase();
}

/// <summary>Names members as code does: app_version is written, and found, as AppVersion.</summary>
public sealed class PascalCasePropertyNameContractResolver : JsonNamingPolicy
{
    public override string ConvertName(string name) => name.UnderscoreWordsToPascalCase();
}

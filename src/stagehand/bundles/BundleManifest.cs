using System.Text.Json.Serialization;

namespace Stagehand;

/// <summary>What a bundle says about itself: the first entry of its zip file.</summary>
sealed record BundleManifest(BundledAsset[] Assets)
{
    public const string Entry = "manifest.json";
}

/// <summary>An asset in a bundle. The entry holds its bytes; the name is set for those that code asks for by name.</summary>
public sealed record BundledAsset(string Path, string Guid, string Format, string Entry, string? Name = null);

[JsonSerializable(typeof(BundleManifest))]
[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    RespectNullableAnnotations = true,
    RespectRequiredConstructorParameters = true)]
sealed partial class BundleJson : JsonSerializerContext;

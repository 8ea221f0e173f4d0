namespace DezoBiz;

/// <summary>The keys by which the attribution service knows the app. Its owner has them.</summary>
public sealed record AppsFlyerData(string? IosApiKey, string? IosAppId, string? AndroidApiKey, string? AndroidAppId);

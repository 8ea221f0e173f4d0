using System.Collections;
using DezoStore;
using static DezoStore.AccountWebServerConfig;

namespace DezoMoments;

/// <summary>Hands the record of a moment to the service, which answers where its files go.</summary>
public sealed class MomentUploadOperation : AccountAuthOperation
{
    public const string AcceptHeader = "application/vnd.vessano.dezo-moments-api+json; version=1.0.0";

    public MomentUploadOperation(byte[] momentBytes, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        MomentBytes = momentBytes;
        RunOperationWithAuth();
    }

    /// <summary>Where a file of the moment is sent. The address may be signed: whoever knows it can write there.</summary>
    public readonly record struct AssetUploadInfo(string Filename, string Url);

    public byte[] MomentBytes { get; }

    /// <summary>The name by which the service knows the moment.</summary>
    public string MomentId { get; private set; } = "";
    public AssetUploadInfo[] AssetUploadInfos { get; private set; } = [];

    public static string? GetUploadUrl() => MomentsAdaptor.GetUploadUrl();

    protected override IEnumerator RunOperationImpl() => Ask(CreateRequest(GetUploadUrl(), "POST", MomentBytes, WebServerConfig!), answer =>
    {
        if (Read<JsonResponsePostMoment>(answer) is not { moment_id.Length: > 0 } response)
            return false;
        MomentId = response.moment_id;
        AssetUploadInfos = [.. (response.asset_upload_urls ?? []).Select(static asset => new AssetUploadInfo(asset?.filename ?? "", asset?.url ?? ""))];
        return true;
    });

    /// <summary>Makes a request to the service. Without an address it ends at once, and nothing is sent.</summary>
    internal static WebRequest CreateRequest(string? url, string method, byte[] body, IAccountWebServerConfig service)
    {
        WebRequest request = AccountWebServerConfig.CreateRequest(url ?? "", method, AuthorizationType.Bearer, service.AccessToken);
        request.Headers["Accept"] = AcceptHeader;
        request.Body = body;
        return request;
    }

    sealed record JsonResponsePostMoment(string? moment_id, JsonResponsePostMomentAsset?[]? asset_upload_urls);

    sealed record JsonResponsePostMomentAsset(string? filename, string? url);
}

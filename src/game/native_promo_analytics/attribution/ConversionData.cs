using System.Text.Json;
using System.Web;
using DezoUtils;

namespace DezoBiz;

/// <summary>Where an installation came from, as the attribution service writes it.</summary>
public sealed class ConversionDataJson
{
    public string? click_time, af_status, clickid, cost_cents_usd, idfa, af_r, install_time, campaign, media_source, ts, af_click_lookback, orig_cost, http_referrer, af_dp;
}

/// <summary>
/// Where an installation came from, with what is hidden in its addresses: the referrer can hold the address of an invitation, and either of
/// them where in the game the way leads. What can't be read counts as an installation that nobody has brought about.
/// </summary>
public sealed class ConversionData
{
    const string OrganicValue = "Organic", HttpReferrerActionValue = "action", DeepLinkParameterValue = "af_dp";

    readonly ConversionDataJson m_Json;

    public ConversionData(string json)
    {
        m_Json = Read(json);
        if (string.IsNullOrEmpty(m_Json.af_status))
            m_Json.af_status = OrganicValue;
        HttpReferrerParameters = ParseUrlParameters(HttpReferrerRaw);
        OneLinkInstallRaw = HttpReferrerParameters.GetValueOrDefault(HttpReferrerActionValue, "");
        OneLinkInstallParameters = ParseUrlParameters(OneLinkInstallRaw);
        if (string.IsNullOrEmpty(DeepLinkRaw))
            DeepLinkRaw = HttpReferrerParameters.GetValueOrDefault(DeepLinkParameterValue) ?? OneLinkInstallParameters.GetValueOrDefault(DeepLinkParameterValue) ?? DeepLinkRaw;
        DeepLinkParameters = ParseUrlParameters(DeepLinkRaw);
    }

    public string? ClickTime => m_Json.click_time;
    public string? Status => m_Json.af_status;
    public string? ClickId => m_Json.clickid;
    public string? CostCentsUSD => m_Json.cost_cents_usd;
    public string? DeviceId => m_Json.idfa;
    public string? RedirectUrl => m_Json.af_r;
    public string? InstallTime => m_Json.install_time;
    public string? CampaignName => m_Json.campaign;
    public string? MediaSource => m_Json.media_source;
    public string? TimeStamp => m_Json.ts;
    public string? ClickLookback => m_Json.af_click_lookback;
    public string? OriginalCost => m_Json.orig_cost;
    public string HttpReferrerRaw => m_Json.http_referrer ?? "";
    public string? DeepLinkRaw { get => m_Json.af_dp; set => m_Json.af_dp = value; }
    public string OneLinkInstallRaw { get; }

    public Dictionary<string, string> HttpReferrerParameters { get; }
    public Dictionary<string, string> OneLinkInstallParameters { get; }
    public Dictionary<string, string> DeepLinkParameters { get; }

    public bool IsOrganicInstall => OrganicValue.Equals(Status, StringComparison.OrdinalIgnoreCase);

    /// <summary>The parameters of all addresses. Those of the deep link go before those of the addresses that led to it.</summary>
    public Dictionary<string, string> GetUrlParametersFromData(bool includeHttpReferrerParameters)
    {
        Dictionary<string, string> all = new(DeepLinkParameters);
        foreach ((string name, string value) in includeHttpReferrerParameters ? HttpReferrerParameters.Concat(OneLinkInstallParameters) : [])
            all.TryAdd(name, value);
        return all;
    }

    /// <summary>The parameters of an address, with their names in small letters. They end where something can't be read.</summary>
    public static Dictionary<string, string> ParseUrlParameters(string? url)
    {
        Dictionary<string, string> parameters = [];
        if (!Uri.TryCreate(url, UriKind.Absolute, out Uri? address))
            return parameters;
        var query = HttpUtility.ParseQueryString(address.Query);
        foreach (string? name in query.AllKeys)
        {
            if (name is null)
                break;
            parameters[name.ToLowerInvariant()] = query[name] ?? "";
        }
        return parameters;
    }

    static ConversionDataJson Read(string json)
    {
        try
        {
            return JsonConvert.DeserializeObject<ConversionDataJson>(json, JsonConvert.Settings.JsonToCSharp) ?? new();
        }
        catch (JsonException)
        {
            return new();
        }
    }
}

namespace DezoBiz;

/// <summary>One title of the maker.</summary>
public sealed class App
{
    public string? BundleId;
    public string? Name;
    public bool Installed;
    public string? UrlScheme;
    public string? CompanyName;
}

/// <summary>The server's answer to which titles there are.</summary>
public sealed class ServiceConfigData
{
    public List<App>? Apps;
    public int WebServiceVersion;
}

/// <summary>The server's answer to which title to show, and where its picture and its page are.</summary>
public sealed class ServicePromoData
{
    public string? ImageUrl;
    public string? PageUrl;
    public string? CampaignId;
    public string? CampaignName;
    public string? PromoId;
}

/// <summary>What the page of a promotion says. A page without a picture of its own has that of the tile.</summary>
public sealed class PromoPageWords
{
    public string? Title;
    public string? Text;
    public string? ImageUrl;
}

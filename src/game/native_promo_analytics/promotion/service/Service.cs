using System.Collections;
using System.Text;
using DezoUtils;

namespace DezoBiz;

public enum ServiceState { Unknown, Loading, Complete, Error }

/// <summary>
/// Asks the maker's server which titles there are, and then which of them to show. However a server answers, or doesn't, the load
/// ends.
/// </summary>
public sealed class Service : Component
{
    const float Patience = 30;

    /// <summary>The length of the longest reply that is read, in bytes.</summary>
    const long LongestReply = 256 << 10;

    static readonly PerSession<string?> s_CompanyName = new();
    static readonly PerSession<Action<Action<object?>>?> s_FetchAppData = new();

    public event Action<Service>? OnComplete;
    public event Action<Service>? OnError;

    /// <summary>The company that the server is told; without one, it is the maker.</summary>
    public static string? CompanyName { get => s_CompanyName.Value; set => s_CompanyName.Value = value; }

    /// <summary>Collects what a build itself tells the server. It is called at the start of each load, which waits until it has handed that over. There can be only one.</summary>
    public static Action<Action<object?>>? FetchAppDataDelegate
    {
        get => s_FetchAppData.Value;
        set
        {
            if (value is not null && s_FetchAppData.Value is not null)
                Log.Error("[Facade.FetchAppDataDelegate] FetchAppDataDelegate has already been assigned with a delegate and you are trying to assign another one!");
            else if (value?.GetInvocationList().Length > 1)
                Log.Error("[Facade.FetchAppDataDelegate] Assigning more than one delegate to FetchAppDataDelagate is not allowed!");
            else
                s_FetchAppData.Value = value;
        }
    }

    public object? AppData { get; private set; }
    public ServiceConfigData? ConfigData { get; private set; }

    /// <summary>The promotion that the server wants shown. Its addresses have been checked.</summary>
    public ServicePromoData? PromoData { get; private set; }

    public string? Error { get; private set; }
    public ServiceState State { get; private set; }

    /// <summary>When the last load succeeded, in seconds since the start; 0 while there is none.</summary>
    public float Timestamp { get; private set; }

    /// <summary>Whether the load has ended, one way or the other.</summary>
    public bool IsLoaded => State is ServiceState.Complete or ServiceState.Error;

    public ServiceMode Mode => Controller.Instance?.ServiceOptions?.Mode ?? ServiceMode.Disabled;

    public string? ConfigUrl => Mode == ServiceMode.Development ? ServiceDebug.ConfigUrl : AddressOf("/api/appList");
    public string? PromoUrl => Mode == ServiceMode.Development ? ServiceDebug.PromoUrl : AddressOf("/api/titleTile");

    public string StreamingAssetsPath => ReplyAddress.StreamingAssetsPath;

    /// <summary>Asks the server, once: only after <see cref="Clear"/> does it do so again.</summary>
    public void Load()
    {
        if (State == ServiceState.Unknown)
            StartRoutine(Run());
    }

    /// <summary>Gives up whatever is on its way, without a word to anybody.</summary>
    public void Clear()
    {
        StopAllRoutines();
        AppData = null;
        ConfigData = null;
        PromoData = null;
        Error = null;
        State = ServiceState.Unknown;
        Timestamp = 0;
    }

    IEnumerator Run()
    {
        (State, Timestamp) = (ServiceState.Loading, 0);
        yield return FetchAppData();
        yield return Ask("config data", "->", ConfigUrl, static (_, native) => ServiceQuestions.AppList(native), TakeConfig);
        if (State != ServiceState.Error)
            yield return Ask("promo data", "-> ", PromoUrl, static (self, native) => ServiceQuestions.TitleTile(native, self.ConfigData?.Apps ?? [], self.AppData), TakePromo);
        if (State == ServiceState.Error)
        {
            OnError?.Invoke(this);
            yield break;
        }
        (State, Timestamp) = (ServiceState.Complete, (float)Clock.Real);
        OnComplete?.Invoke(this);
    }

    IEnumerator FetchAppData()
    {
        if (FetchAppDataDelegate is not { } fetch)
            yield break;
        bool isDone = false;
        try
        {
            fetch(data => (AppData, isDone) = (data, true));
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            yield break;
        }
        while (!isDone)
            yield return null;
    }

    /// <param name="arrow">What stands before the reason in the error, when the request fails.</param>
    IEnumerator Ask(string what, string arrow, string? address, Func<Service, Native, string> question, Action<string, string> take)
    {
        if (string.IsNullOrEmpty(address))
        {
            Fail("Url is null -> Disabling the service.");
            yield break;
        }
        using WebRequest request = new(address) { Method = "POST", Limit = LongestReply, Patience = Patience, Headers = { ["content-type"] = "application/json" } };
        if (!Try($"Could not ask for {what}", () => request.Text = question(this, Controller.Instance?.Native ?? throw new BadDataException("nobody knows the device"))))
            yield break;
        yield return request.Send();
        if (request.IsSuccessful)
            Try($"Could not parse {what}", () => take(request.AnswerText, address));
        else
            Fail($"Could not download {what}.\n-> Response Header: {Describe(request.AnswerHeaders)}\n"
                + $"{arrow}Actual Error: {request.WhyNot()}\nResponse Text: {(request.AnswerText is { Length: > 0 } text ? text : "no response text")}");
    }

    void TakeConfig(string reply, string from)
    {
        ServiceConfigData config = Read<ServiceConfigData>(reply);
        config.Apps = Controller.Instance?.Native?.CheckAppsAvailability(config.Apps ?? []);
        ConfigData = config;
    }

    void TakePromo(string reply, string from)
    {
        ServicePromoData promo = Read<ServicePromoData>(reply);
        promo.ImageUrl = ReplyAddress.Resolve(promo.ImageUrl, from, "image_url");
        promo.PageUrl = ReplyAddress.Resolve(promo.PageUrl, from, "page_url");
        PromoData = promo;
    }

    static T Read<T>(string reply) where T : class =>
        JsonConvert.DeserializeObject<T>(reply, JsonConvert.Settings.JsonToCSharp) ?? throw new BadDataException("the reply is empty");

    bool Try(string failure, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception exception)
        {
            Fail($"{failure}: {exception.Message}");
            return false;
        }
    }

    void Fail(string error)
    {
        Error = error;
        State = ServiceState.Error;
        Timestamp = 0;
    }

    string? AddressOf(string path)
    {
        string? site = Mode switch
        {
            ServiceMode.Staging => Controller.Instance?.ServiceOptions?.StagingSite,
            ServiceMode.Production => Controller.Instance?.ServiceOptions?.ProductionSite,
            _ => null,
        };
        return string.IsNullOrEmpty(site) ? null : site + path;
    }

    static string Describe(IReadOnlyDictionary<string, string> headers)
    {
        if (headers.Count == 0)
            return "";
        StringBuilder text = new("{\n");
        foreach ((string name, string value) in headers)
            text.Append('\t').Append(name).Append(" = ").Append(value).Append('\n');
        return text.Append("}\n").ToString();
    }
}

using System.Collections;
using System.Text;
using DezoUtils;

namespace DezoBiz;

/// <summary>
/// Sends events over the network, for builds without a native side: each is one request, sent at once and forgotten. What can't
/// be sent is lost.
/// </summary>
public static class Mixpanel
{
    const string DistinctIdKey = "mixpanel_distinct_id";

    /// <summary>How long an answer may take, in seconds.</summary>
    const int Patience = 30;

    static readonly PerSession<string?> s_Token = new(), s_DistinctId = new();
    static readonly PerSession<OrderedDictionary<string, object?>> s_SuperProperties = new(static () => []);

    public static string? Token { get => s_Token.Value; set => s_Token.Value = value; }

    /// <summary>Tells this installation from others; made up with the first event.</summary>
    public static string? DistinctID { get => s_DistinctId.Value; set => s_DistinctId.Value = value; }

    /// <summary>The properties that every event has.</summary>
    public static OrderedDictionary<string, object?> SuperProperties => s_SuperProperties.Value;

    public static string API_URL_FORMAT => $"{Analytics.Options?.Address.TrimEnd('/')}/track/?data={{0}}";

    /// <exception cref="ArgumentException">A property has the name of one that every event has.</exception>
    public static void SendEvent(string eventName, IDictionary<string, object?>? properties = null)
    {
        if (string.IsNullOrEmpty(Token))
        {
            Log.Error("Attempted to send an event without setting the Mixpanel.Token variable.");
            return;
        }
        if (string.IsNullOrEmpty(DistinctID))
            DistinctID = FindDistinctId();

        OrderedDictionary<string, object?> all = new() { ["distinct_id"] = DistinctID, ["token"] = Token };
        foreach ((string key, object? value) in SuperProperties.Concat(properties ?? new Dictionary<string, object?>()))
            all.Add(key, value is float number ? (double)number : value);
        string json = JsonConvert.SerializeObject(new OrderedDictionary<string, object?> { ["event"] = eventName, ["properties"] = all });
        // A plus in a query means a blank.
        string address = API_URL_FORMAT.Replace("{0}", EncodeTo64(json).Replace("+", "%2B"));
        Sender.Instance?.StartRoutine(Send(address));
    }

    public static string EncodeTo64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    static string FindDistinctId()
    {
        if (!Preferences.Has(DistinctIdKey))
        {
            Preferences.SetText(DistinctIdKey, Guid.NewGuid().ToString());
            Preferences.Save();
        }
        return Preferences.GetText(DistinctIdKey);
    }

    static IEnumerator Send(string address)
    {
        using WebRequest request = new(address) { Patience = Patience };
        request.Send();
        Sender.Instance?.Open.Add(request);
        try
        {
            yield return request;
            if (!request.IsSuccessful)
                Log.Warning($"Error sending mixpanel event: {request.Error ?? $"status {request.Status}"}");
            else if (request.AnswerText.Trim() == "0")
                Log.Warning($"Error on mixpanel processing event: {request.AnswerText}");
        }
        finally
        {
            Sender.Instance?.Open.Remove(request);
        }
    }

    /// <summary>Carries the requests, and lets the last ones leave before the game ends.</summary>
    sealed class Sender : Component
    {
        static readonly TimeSpan s_Farewell = TimeSpan.FromSeconds(1);

        public static Sender? Instance => Persistent<Sender>.Instance;

        public List<WebRequest> Open { get; } = [];

        protected override void Quitting() => WebRequest.WaitForAll(Open, s_Farewell);
    }
}

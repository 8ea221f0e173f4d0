using System.Text;

namespace DezoStore;

/// <summary>Sends the events of the pages over the scenes to wherever a build wants them, and may rename and complete them first.</summary>
public interface IStoreAnalyticsTracker
{
    void TrackEvent(string name, Dictionary<string, object?> info);
    void TimeEvent(string name);

    /// <summary>The info to send with an event. The one that is given is the tracker's own, to be changed as it likes.</summary>
    Dictionary<string, object?> DecorateEventInfo(string name, Dictionary<string, object?> info);

    /// <summary>The name under which an event is sent.</summary>
    string DecorateEventName(string name);

    void SetProperty(string name, object? value);
}

/// <summary>Tells all trackers what grown-ups do on the pages over the scenes.</summary>
public static class StoreAnalytics
{
    public const string Event_LinkToPrivacyPolicy = "Store Link To Privacy Policy";
    public const string Event_LinkToTermsOfUse = "Store Link To Terms Of Use";
    public const string Event_ParentalLockResult = "Store Parental Lock Result";
    public const string Event_AppUpdateResult = "Store App Update Result";
    public const string Event_SocialShareResult = "Store Social Share Result";
    public const string Event_AccountGetStartedResult = "Account Get Started Result";
    public const string Event_AccountCreationResult = "Create Account Result";
    public const string Event_AccountAlreadyExistsResult = "Account Exists Result";
    public const string Event_AccountSignInResult = "Account Sign In Result";
    public const string Event_AccountResetPasswordResult = "Account Reset Password Result";
    public const string Event_AccountCreationPitchResult = "New Account Pitch Result";
    public const string Event_AccountSignOutResult = "Account Sign Out Result";
    public const string Event_AccountChangeEmailResult = "Account Change Email Result";
    public const string Event_AccountChangePasswordResult = "Account Change Password Result";
    public const string Event_AccountContactUsResult = "Account Contact Us Result";
    public const string Event_AccountSingleSignOnConfirmationResult = "Account Single Sign-on Confirmation Result";
    public const string Event_AccountOnboardingResult = "Account Onboarding";

    static readonly PerSession<List<IStoreAnalyticsTracker>> s_Trackers = new(static () => []);

    /// <summary>All trackers, in the order in which they came.</summary>
    public static IReadOnlyList<IStoreAnalyticsTracker> Trackers => s_Trackers.Value;

    public static void RegisterTracker(IStoreAnalyticsTracker tracker)
    {
        if (!s_Trackers.Value.Contains(tracker))
            s_Trackers.Value.Add(tracker);
    }

    public static void UnregisterTracker(IStoreAnalyticsTracker tracker) => s_Trackers.Value.Remove(tracker);

    /// <summary>Tells all trackers of an event. Each has a copy of the info for itself, and a failure of its own.</summary>
    public static void TrackEvent(string name, IReadOnlyDictionary<string, object?>? info = null)
    {
        foreach (IStoreAnalyticsTracker tracker in Trackers.ToArray())
        {
            try
            {
                Dictionary<string, object?> sent = tracker.DecorateEventInfo(name, new(info ?? new Dictionary<string, object?>()));
                string sentName = tracker.DecorateEventName(name);
                StoreContext.Analytics.Info(Describe(sentName, sent));
                tracker.TrackEvent(sentName, sent);
            }
            catch (Exception exception)
            {
                StoreContext.Analytics.Error($"Could not track event: {name}. Exception: {exception.Message}");
            }
        }
    }

    /// <summary>Begins to measure how long it takes until that event is tracked.</summary>
    public static void TimeEvent(string name)
    {
        foreach (IStoreAnalyticsTracker tracker in Trackers.ToArray())
        {
            string sentName = tracker.DecorateEventName(name);
            StoreContext.Analytics.Info($"StoreAnalytics.TimeEvent: eventName = {sentName}");
            tracker.TimeEvent(sentName);
        }
    }

    public static void SetProperty(string name, object? value)
    {
        foreach (IStoreAnalyticsTracker tracker in Trackers.ToArray())
        {
            try
            {
                tracker.SetProperty(name, value);
            }
            catch (Exception)
            {
                StoreContext.Analytics.Warning($"Could not set property: {name} = {value}");
            }
        }
    }

    static string Describe(string name, Dictionary<string, object?> info)
    {
        StringBuilder text = new($"StoreAnalytics.TrackEvent: {name} => (\n");
        foreach ((string key, object? value) in info)
            text.Append('\t').Append(key).Append('=').Append(value).Append('\n');
        return text.Append(')').ToString();
    }
}

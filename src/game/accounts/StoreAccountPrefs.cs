namespace DezoStore;

/// <summary>The settings of the account pages.</summary>
[SceneData]
public sealed partial class StoreAccountPrefs
{
    /// <summary>After so many failures to make an account, the page says that there is trouble connecting.</summary>
    [SceneData] public int MaxCreationTroubleConnectingErrorsCount { get; internal set; } = 2;

    /// <summary>After so many failures to sign in, the page offers help.</summary>
    [SceneData] public int MaxSignInTroubleConnectingErrorsCount { get; internal set; } = 5;

    [SceneData] public int MaxAccountCreationSkippedCount { get; internal set; } = 2;
    [SceneData] public string AccountPrivacyPolicyUrl { get; set; } = "";
    [SceneData] public string AccountTermsOfUseUrl { get; set; } = "";

    /// <summary>Whether those who have used the app before are led to an account by a way of their own.</summary>
    [SceneData] public bool EnableAccountMigration { get; internal set; }
}

namespace DezoStore;

/// <summary>The settings of the account pages.</summary>
[SceneData]
public sealed partial class StoreAccountPrefs
{
    /// <summary>The number of failed connections after which a parent who has no way back from the form may go on without an account.</summary>
    [SceneData] public int MaxCreationTroubleConnectingErrorsCount { get; internal set; } = 2;

    /// <summary>The number of failed connections after which the flow for signing in offers the support's help.</summary>
    [SceneData] public int MaxSignInTroubleConnectingErrorsCount { get; internal set; } = 5;

    [SceneData] public int MaxAccountCreationSkippedCount { get; internal set; } = 2;
    [SceneData] public string AccountPrivacyPolicyUrl { get; set; } = "";
    [SceneData] public string AccountTermsOfUseUrl { get; set; } = "";

    /// <summary>Whether parents are asked to update their old account, rather than to make a new one.</summary>
    [SceneData] public bool EnableAccountMigration { get; internal set; }
}

namespace DezoStore;

/// <summary>Which link to the app parents hand on to their friends.</summary>
[SceneData]
public sealed partial class SocialSharePrefs
{
    /// <summary>Whether each friend gets a link of his own, where a service makes them.</summary>
    [SceneData] public bool IsShareInviteGenerationEnabled { get; internal set; } = true;

    /// <summary>The link for friends who get none of their own.</summary>
    [SceneData] public string DefaultShareInviteUrl { get; set; } = "";
}

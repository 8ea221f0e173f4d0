namespace DezoStore;

/// <summary>The settings with which titles on a device share a sign-in: they are the same in all of them. A game is delivered without them, and then shares nothing.</summary>
[SceneData]
public sealed partial class SharedKeychainPrefs
{
    const int ShortestSalt = 8;

    [SceneData] public string PassPhrase { get; set; } = "";
    [SceneData] public string Salt { get; set; } = "";

    /// <summary>What the names of all entries begin with, as a domain read backwards.</summary>
    [SceneData] public string Prefix { get; set; } = "";

    public bool IsSet => PassPhrase.Length > 0 && Salt.Length >= ShortestSalt;
}

namespace DezoStore;

/// <summary>The maker's settings for the account pages, which the game asks for while it runs.</summary>
public sealed class SettingsFlow(bool forceAccountCreation)
{
    public SettingsFlow(Json json) : this(json.forceAccountCreation) { }

    /// <summary>Whether parents can't put off making an account.</summary>
    public bool ForceAccountCreation { get; } = forceAccountCreation;

    /// <summary>The settings as the maker's answer has them.</summary>
    public sealed class Json
    {
        public bool forceAccountCreation;

        public static Json Default => new();
        public static Json ForceAccountCreation => new() { forceAccountCreation = true };
    }

    /// <summary>Settings for those who try out the pages.</summary>
    public static class Presets
    {
        public static SettingsFlow Default => new(false);
        public static SettingsFlow ForceAccountCreation => new(true);
    }
}

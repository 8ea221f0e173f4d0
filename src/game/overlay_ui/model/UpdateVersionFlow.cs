namespace DezoStore;

/// <summary>The newest version of the app that there is.</summary>
public sealed class UpdateVersionFlow(int major, int minor, int build)
{
    public UpdateVersionFlow(Json json) : this(json.major, json.minor, json.build) { }

    public Version UpdateVersion { get; } = new(major, minor, build);

    /// <summary>The version as the maker's answer has it.</summary>
    public sealed class Json
    {
        public int major, minor, build;

        public static Json NoUpdate => Of(AppInfoUtil.Version, majorStep: 0);
        public static Json UpdateAvailable => Of(AppInfoUtil.Version, majorStep: 1);

        static Json Of(Version version, int majorStep) => new() { major = version.Major + majorStep, minor = version.Minor, build = version.Build };
    }

    /// <summary>Versions for those who try out the page that tells of a newer one.</summary>
    public static class Presets
    {
        public static UpdateVersionFlow NoUpdate => new(Json.NoUpdate);
        public static UpdateVersionFlow UpdateAvailable => new(Json.UpdateAvailable);
    }
}

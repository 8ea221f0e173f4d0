namespace DezoStore;

/// <summary>The newest version of the app that there is.</summary>
public sealed class UpdateVersionFlow(int major, int minor, int build)
{
    public UpdateVersionFlow(Json json) : this(json.major, json.minor, json.build) { }

    public Version UpdateVersion { get; } = new(major, minor, build);

    /// <summary>As the maker's answer has it.</summary>
    public sealed class Json
    {
        public int major, minor, build;
    }

    /// <summary>For those who try out the page that tells of it.</summary>
    public static class Presets
    {
        public static UpdateVersionFlow NoUpdate => Of(AppInfoUtil.Version, majorStep: 0);
        public static UpdateVersionFlow UpdateAvailable => Of(AppInfoUtil.Version, majorStep: 1);

        static UpdateVersionFlow Of(Version version, int majorStep) => new(version.Major + majorStep, version.Minor, version.Build);
    }
}

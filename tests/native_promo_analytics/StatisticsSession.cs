using System.Text.Json;
using DezoBiz;
using DezoCore.Resources;
using DezoPlatform;
using Server;
using Tests.Engine;

namespace Tests.NativePromoAnalytics;

/// <summary>The game's own settings and templates, with statistics as a test wants them, and a server that could take them.</summary>
public abstract class StatisticsSession() : TestSession(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"), dataFolder: Directory.CreateTempSubdirectory("statistics").FullName)
{
    protected const string DebugToken = "0123456789abcdef0123456789abcdef", ReleaseToken = "fedcba9876543210fedcba9876543210";

    protected TestServer Server { get; } = TestServer.Start();

    protected string Data => Session.Settings.DataFolder!;
    protected string EventPath => Path.Combine(Data, "statistics.jsonl");
    protected string CrashPath => Path.Combine(Data, "exception.txt");

    /// <summary>The events that the device has kept, each as it was written.</summary>
    protected JsonElement[] Kept => File.Exists(EventPath) ? [.. File.ReadLines(EventPath).Select(static line => JsonDocument.Parse(line).RootElement)] : [];

    protected IEnumerable<string> KeptNames => Kept.Select(static line => line.GetProperty("event").GetString()!);

    public override void Dispose()
    {
        string data = Data;
        base.Dispose();
        Server.Dispose();
        Directory.Delete(data, recursive: true);
    }

    /// <param name="isNative">The device keeps the events; otherwise they go over the network.</param>
    protected void Prepare(AnalyticsMode mode = AnalyticsMode.Development, bool isNative = true)
    {
        SceneObject template = SceneObject.OffStage("DezoBiz");
        template.Add<Controller>();
        new SceneObject("analytics", template).Add<Analytics>();
        new SceneObject("service", template).Add<Service>();
        if (isNative)
            new SceneObject("native", template).Add<Native>();
        MemoryAssets own = new();
        own.Put("named/DezoBiz", AssetFormats.Template, AssetWriter.WriteTemplate(template));
        Assets.Add(own);
        Assets.Add(Bundle.Open(Path.Combine(Session.Settings.ContentFolder, "app")));
        SwitchOn(mode);
    }

    protected void SwitchOn(AnalyticsMode mode)
    {
        AnalyticsOptions options = PlatformUtil.GetSettings<AnalyticsOptions>()!;
        Assert.Equal((AnalyticsMode.Disabled, "", "", ""), (options.Mode, options.TokenDebug, options.TokenRelease, options.Address));
        options.Mode = mode;
        options.TokenDebug = DebugToken;
        options.TokenRelease = ReleaseToken;
        options.Address = Server.Address;
    }

    /// <summary>Begins the statistics as the game's first scene does it.</summary>
    protected static void Begin() => AnalyticsController.Init(new ResourceReference { Guid = "fde7cd87248144d369abeb5aef694ecc" });
}

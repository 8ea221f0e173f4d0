using DezoApp.Content;
using DezoCore.Scenes;
using Packer;

namespace Content.App;

/// <summary>Describes contents, so that the title can lead to them.</summary>
static class Contents
{
    const string Settings = "content/app/settings";

    /// <summary>The engine's usual settings, for contents that need no others.</summary>
    public static void AddSettings(Workbench bench)
    {
        bench.Data($"{Settings}/Dynamics.asset", static () => Usual<DynamicsManager>());
        bench.Data($"{Settings}/Physics2D.asset", static () => Usual<Physics2DSettings>());
        bench.Data($"{Settings}/Time.asset", static () => Usual<TimeManager>());
    }

    /// <summary>A content in a folder of its own, with bundles called after it. The class is that of its title.</summary>
    public static void Add<T>(Workbench bench, string name, string mainScene) where T : ContentInfo, new()
    {
        bench.Title($"content/{name}", resources: name, scenes: $"{name}-scenes");
        bench.Data(InfoOf(name), () =>
        {
            T info = Author.Data<T>(name);
            (info.ResourceAssetBundleName, info.SceneAssetBundleName) = (name, $"{name}-scenes");
            info.m_MainScene = new SceneReference(bench.GuidOf($"content/{name}/{mainScene}.scene"));
            info.DynamicsManager = Author.Asset<DynamicsManager>($"{Settings}/Dynamics.asset");
            info.Physics2DSettings = Author.Asset<Physics2DSettings>($"{Settings}/Physics2D.asset");
            info.TimeManager = Author.Asset<TimeManager>($"{Settings}/Time.asset");
            return info;
        });
    }

    public static string InfoOf(string name) => $"content/{name}/ContentInfo.asset";

    static T Usual<T>() where T : EngineSettings, new()
    {
        T settings = Author.Data<T>();
        settings.Pull();
        return settings;
    }
}

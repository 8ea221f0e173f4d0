using DezoApp.Content;
using DezoCore.Scenes;
using Packer;

namespace Content.App;

/// <summary>Describes contents, so that the title can lead to them.</summary>
static class Contents
{
    const string Settings = "content/app/settings";

    /// <summary>Adds the engine's usual settings, for contents that need no others.</summary>
    public static void AddSettings(Workbench bench)
    {
        bench.Data($"{Settings}/Dynamics.asset", static () => Usual<DynamicsManager>());
        bench.Data($"{Settings}/Physics2D.asset", static () => Usual<Physics2DSettings>());
        bench.Data($"{Settings}/Time.asset", static () => Usual<TimeManager>());
        bench.Data($"{Settings}/Tags.asset", static () => Author.Data<TagManager>());
    }

    /// <summary>Adds a content in a folder of its own, with bundles called after it. T is the class of its description: some titles have one of their own.</summary>
    public static void Add<T>(Workbench bench, string name, string mainScene) where T : ContentInfo, new()
    {
        bench.Title($"content/{name}", resources: name, scenes: $"{name}-scenes");
        Add<T>(bench, name, name, () => new(bench.GuidOf($"content/{name}/{mainScene}.scene")));
    }

    /// <summary>Adds a content that doesn't come with the game, but is downloaded. Several can share their resources.</summary>
    public static void AddElsewhere<T>(Workbench bench, string name, string resources, string mainScene) where T : ContentInfo, new()
    {
        bench.Title($"content/{name}", resources, scenes: $"{name}-scenes", isElsewhere: true);
        Add<T>(bench, name, resources, () => new(bench.GuidOf($"content/{name}/{mainScene}.scene")));
    }

    /// <summary>Adds a content whose bundles are nowhere. <c>./play --title broken</c> shows what a child sees then.</summary>
    public static void AddBroken(Workbench bench) => Add<ContentInfo>(bench, "broken", "broken", static () => default);

    public static string InfoOf(string name) => $"content/{name}/ContentInfo.asset";

    static void Add<T>(Workbench bench, string name, string resources, Func<SceneReference> mainScene) where T : ContentInfo, new()
    {
        bench.Data(InfoOf(name), () => Describe<T>(name, resources, mainScene()));
        bench.Data($"content/app/Resources/{NamedContent.Folder}/{name}.asset", () =>
        {
            NamedContent named = Author.Data<NamedContent>(name);
            named.ContentInfo = Author.Asset<ContentInfo>(InfoOf(name));
            return named;
        });
    }

    static T Describe<T>(string name, string resources, SceneReference mainScene) where T : ContentInfo, new()
    {
        T info = Author.Data<T>(name);
        info.ResourceAssetBundleName = resources;
        info.SceneAssetBundleName = $"{name}-scenes";
        info.m_MainScene = mainScene;
        info.DynamicsManager = Author.Asset<DynamicsManager>($"{Settings}/Dynamics.asset");
        info.Physics2DSettings = Author.Asset<Physics2DSettings>($"{Settings}/Physics2D.asset");
        info.TimeManager = Author.Asset<TimeManager>($"{Settings}/Time.asset");
        info.TagManager = Author.Asset<TagManager>($"{Settings}/Tags.asset");
        return info;
    }

    static T Usual<T>() where T : EngineSettings, new()
    {
        T settings = Author.Data<T>();
        settings.Pull();
        return settings;
    }
}

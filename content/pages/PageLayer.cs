using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>What all pages lie on, and the settings that say which template belongs to which page.</summary>
sealed class PageLayer : IContent
{
    const string Named = $"content/pages/{AssetPath.NamedFolder}/DezoStore", Views = "content/pages/views";

    /// <summary>The layer on which pages lie. No scene's camera sees it, not even one that happens to look there.</summary>
    const int SceneLayer = 1;

    /// <summary>In front of every scene, and behind the curtain.</summary>
    const float CameraDepth = 50;

    public void AddTo(Workbench bench)
    {
        bench.Data($"{Views}/SystemLetters.asset", static () => Author.Data<Font>("system letters"), ZeroGlyphFont.Guid);
        bench.Template($"{Named}/{nameof(RootViewController)}.template", BuildRoot);
        bench.Template($"{Named}/{nameof(Notice)}.template", () => BuildNotice(bench));
        bench.Data($"{Named}/StorePrefs_Persistant.asset", () => MakeSettings(bench));
    }

    /// <summary>Adds the template of a page where the settings find it: by the name of its class.</summary>
    /// <param name="askedFor">The class by which code asks for it, when that is one above its own.</param>
    public static void AddView<T>(Workbench bench, Action<SceneObject, T> build, Type? askedFor = null) where T : View, new() => bench.Template(PathOf(askedFor ?? typeof(T)), () =>
    {
        if (!Attribute.IsDefined(askedFor ?? typeof(T), typeof(ReferenceableViewAttribute), inherit: false))
            throw new BadDataException($"nobody could open it: {(askedFor ?? typeof(T)).Name} isn't a [ReferenceableView]");
        SceneObject page = Author.Object(typeof(T).Name);
        page.Transform.Stretch();
        Author.Add<CanvasGroup>(page);
        T view = Author.Add<T>(page);
        build(page, view);
        return page;
    });

    /// <summary>The paths of the templates of all pages.</summary>
    public static IEnumerable<string> PagesOn(Workbench bench) => bench.PathsIn($"{Views}/").Where(static path => path.EndsWith(".template", StringComparison.Ordinal));

    static string PathOf(Type view) => $"{Views}/{view.Name}.template";

    static StorePrefs MakeSettings(Workbench bench)
    {
        StorePrefs settings = Author.Data<StorePrefs>();
        HashSet<string> made = [.. bench.PathsIn(Views)];
        settings.Views.UpdateViewReferences(view => made.Contains(PathOf(view)) ? bench.GuidOf(PathOf(view)) : null);
        settings.StoreParentalLockPrefs.TimeoutInSeconds = 60;
        return settings;
    }

    static SceneObject BuildRoot()
    {
        SceneObject root = Author.Object("layer");
        // Far from every scene.
        root.Transform.LocalPosition = new(0, 1000, 0);
        RootViewController controller = Author.Add<RootViewController>(root);
        SceneObject eye = Author.Object("camera", root);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = controller.Camera = Author.Add<Camera>(eye);
        camera.Clear = CameraClear.Masks;
        camera.Depth = CameraDepth;
        camera.Layers = 1u << SceneLayer;
        eye.IsActive = false;

        SceneObject sheet = Author.Object("canvas", root);
        sheet.Layer = SceneLayer;
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Camera, camera);
        Author.Add<CanvasScaler>(sheet);
        AddBackground(sheet);
        SceneObject views = Author.Object("views", sheet);
        views.Transform.Stretch();
        controller.CanvasRoot = views.Transform;
        return root;
    }

    /// <summary>Adds the wall and the table of the theatre's room, very calm. Where they are seen, touches end at them.</summary>
    public static BackgroundView AddBackground(SceneObject sheet)
    {
        SceneObject background = Author.Object("background", sheet);
        background.Transform.Stretch();
        Author.Add<CanvasGroup>(background);
        BackgroundView view = Author.Add<BackgroundView>(background);
        Image wall = Author.Add<Image>(background);
        (wall.Color, wall.IsEnabled) = (PageArt.Backdrop, false);
        SceneObject table = view.Scenery = Author.Object("table", background);
        table.Transform.Stretch();
        table.Transform.AnchorMax = new(1, 0.115f);
        Author.Add<Image>(table).Color = Color.Parse("#D5AD7F");
        SceneObject edge = Author.Object("edge", table);
        edge.Transform.Stretch();
        (edge.Transform.AnchorMin, edge.Transform.OffsetMin) = (new(0, 1), new(0, -9));
        Author.Add<Image>(edge).Color = Color.Parse("#C4986B");
        table.IsActive = background.IsActive = false;
        return view;
    }

    static SceneObject BuildNotice(Workbench bench)
    {
        SceneObject root = Author.Object("notice");
        Notice notice = Author.Add<Notice>(root);
        Author.Add<Canvas>(root).Order = 10;
        Author.Add<CanvasScaler>(root);
        SceneObject toast = Author.Object("toast", root);
        PageArt.Show(bench, toast, "toast");
        notice.Group = Author.Add<CanvasGroup>(toast);
        toast.Transform.AnchorMin = new(0.5f, 0);
        toast.Transform.AnchorMax = new(0.5f, 0);
        toast.Transform.Pivot = new(0.5f, 0);
        (toast.Transform.AnchoredPosition, toast.Transform.Size) = (new(0, 36), new(640, 76));
        notice.Label = PageTexts.Add(toast, "text", "", PageArt.TextSize, PageArt.Paper, FontStyle.Bold).Align(TextAlignment.MiddleCenter).Fit();
        notice.Label.Transform.Stretch();
        (notice.Label.Transform.OffsetMin, notice.Label.Transform.OffsetMax) = (new(32, 10), new(-32, -10));
        return root;
    }
}

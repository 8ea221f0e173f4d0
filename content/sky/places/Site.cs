using Content.Sky.Pictures;
using DezoEngine;
using Packer;
using Quillory;
using Quillory.Actions;
using Quillory.Actions.Hints;
using Quillory.Actions.Portals;
using Quillory.Audio;
using Quillory.Cameras;
using Quillory.Flows;
using Quillory.Players;
using Quillory.Triggers;

namespace Content.Sky.Places;

/// <summary>How an action takes the flyer in and lets it out. Places are in metres, seen from what the action stands on.</summary>
/// <param name="In">Where the middle of the flyer is when the action's first picture shows it.</param>
/// <param name="Out">Where the middle of the flyer is at the exit picture.</param>
readonly record struct Passage(Vector2 In, Vector2 Out)
{
    /// <summary>The first picture without the flyer; -1 is the end.</summary>
    public int Exit { get; init; } = -1;

    /// <summary>The first picture from which a finger can pull the flyer out.</summary>
    public int EarlyExit { get; init; } = -1;

    /// <summary>Where the flyer's middle is in each picture up to the exit: a finger finds it there.</summary>
    public Func<int, Vector2>? Way { get; init; }

    public PlayerBlockingDirection Enter { get; init; }
    public PlayerBlockingDirection Leave { get; init; }

    /// <summary>Where the camera looks, if not at where the flyer goes in.</summary>
    public Vector2? Eye { get; init; }

    /// <summary>The way of the camera over time; it stands still where there is none.</summary>
    public (float Seconds, Vector2 At)[]? Track { get; init; }
}

/// <summary>
/// An action while it is built. It holds one animation for each thing that can happen, and the places where it happens. What never
/// moves is scenery and stands beside it.
/// </summary>
sealed class Site
{
    const string Square = "content/sky/Square.mesh";

    /// <summary>How far around its reach an action counts as seen, in metres. So it is loaded before it comes into view: its pictures take a moment.</summary>
    const float Foresight = 2;

    /// <summary>The depth of the boxes in which touches are noticed, in metres. Fingers come from the front; a flat box would answer on half of its face.</summary>
    const float Depth = 1;

    /// <summary>Half the height that the camera sees where the flyer flies, and a little more, in metres.</summary>
    const float Sight = 2.05f;

    readonly Land m_Land;
    readonly string m_Books;

    Site(Land land, SceneObject root, SceneObject places, string books)
    {
        m_Land = land;
        Root = root;
        Places = places;
        m_Books = books;
    }

    /// <summary>The object that carries the action's controller.</summary>
    public SceneObject Root { get; }

    /// <summary>The object that carries the pictures, the flow and its conditions.</summary>
    public SceneObject Places { get; }

    /// <summary>What a finger can touch to call the flyer, besides where it goes in. Unless it is set, only the hint: what is large lies in the way of those who steer.</summary>
    public SceneObject? Drawing { get; set; }

    public static void AddAssets(Workbench bench) => bench.Mesh(Square, static () =>
    {
        Mesh square = new("square");
        square.SetVertices([new(-0.5f, -0.5f, 0), new(0.5f, -0.5f, 0), new(0.5f, 0.5f, 0), new(-0.5f, 0.5f, 0)]);
        square.SetIndices([0, 1, 2, 0, 2, 3]);
        return square;
    });

    /// <param name="books">The folder of its flip-books.</param>
    /// <param name="reach">The area of all places of the action, from its lower left corner. The action's pictures are loaded while any of it is seen.</param>
    public static Site Add<TController, TFlow, TLoader>(Land land, SceneObject stand, string books, Rect reach)
        where TController : AbstractController, new() where TFlow : Flow, new() where TLoader : ActionLoader, new()
    {
        SceneObject root = Author.Object("Action", stand);
        Author.Add<TController>(root);
        AddExtent<TLoader>(root, reach);
        SceneObject places = Author.Object("Places", root);
        Author.Add<MeshSet>(places);
        Author.Add<TFlow>(places);
        return new(land, root, places, books);
    }

    /// <summary>Adds one end of a hidden way, which swallows the flyer or spits it out. Each of the two has a flow of its own.</summary>
    public static PortalController AddPortal(Land land, SceneObject stand, string books, Rect reach, string hint, Rect entry, in Passage passage)
    {
        SceneObject root = Author.Object("Action", stand), places = Author.Object("Container", root);
        PortalController portal = Author.Add<PortalController>(root);
        AddExtent<PortalLoader>(root, reach);
        Author.Add<MeshSet>(places);
        Site site = new Site(land, root, places, books).Rests().Hints(hint);
        site.AddFlow("Disappear").AddPlace("Element1", entry, new(passage.In, passage.In), "Hit");
        site.AddFlow("Appear").AddPlace("Element1", entry, passage, "Hit");
        return portal;
    }

    Site AddFlow(string name)
    {
        SceneObject flow = Author.Object(name, Places);
        Author.Add<FixedFlow>(flow);
        return new(m_Land, Root, flow, $"{m_Books}/{name}");
    }

    static void AddExtent<TLoader>(SceneObject root, Rect reach) where TLoader : ActionLoader, new()
    {
        SceneObject extent = Author.Object("Extent", root);
        extent.Transform.LocalPosition = new(reach.X + reach.Width / 2, reach.Y + reach.Height / 2, 0);
        extent.Transform.LocalScale = new(reach.Width + 2 * Foresight, reach.Height + 2 * Foresight, 1);
        Author.Add<MeshFilter>(extent).SharedMesh = Author.Asset<Mesh>(Square);
        // Without a material it is never drawn.
        Author.Add<MeshRenderer>(extent);
        Author.Add<TLoader>(extent);
    }

    public Site When<TCondition>(int priority = 0) where TCondition : ActionCondition, new()
    {
        Author.Add<TCondition>(Places).Priority = priority;
        return this;
    }

    /// <summary>Adds what is seen while nothing happens: a picture that comes with the scene, and a flip-book that takes its place while the action is seen.</summary>
    public Site Rests(bool hasIdle = true)
    {
        Show("Poster");
        if (hasIdle)
            AddSounds(PictureBook.Fetch(m_Land.Bench, Author.Object("Idle", Places), $"{m_Books}/Idle", isLoop: true));
        return this;
    }

    /// <summary>Adds a flip-book that is loaded with the scene.</summary>
    public MeshAnimator Show(string book, bool isLoop = false) => AddSounds(PictureBook.Show(m_Land.Bench, Author.Object(book, Places), $"{m_Books}/{book}", isLoop));

    /// <param name="trigger">Where the flyer or a finger is noticed, from the lower left corner.</param>
    /// <param name="books">The names of its flip-books: "Hit" and what else there is.</param>
    public SceneObject AddPlace(string name, Rect trigger, Passage? passage, params ReadOnlySpan<string> books) => AddPlace(name, trigger, passage, isAlwaysThere: false, books);

    /// <param name="isAlwaysThere">Whether its pictures are loaded with the scene.</param>
    public SceneObject AddPlace(string name, Rect trigger, Passage? passage, bool isAlwaysThere, params ReadOnlySpan<string> books)
    {
        SceneObject place = Author.Object(name, Places);
        Author.Add<FlowElement>(place);
        foreach (string book in books)
        {
            SceneObject home = Author.Object(book, place);
            string path = $"{m_Books}/{name}/{book}";
            AddSounds(isAlwaysThere ? PictureBook.Show(m_Land.Bench, home, path) : PictureBook.Fetch(m_Land.Bench, home, path));
        }
        TouchTrigger touch = AddTrigger(place, trigger);
        if (passage is { } way)
        {
            AddPassage(place, way);
            touch.Drawing = (Drawing ?? Root.FindBelow<Hint>()?.SceneObject)?.Transform;
        }
        return place;
    }

    /// <summary>Adds an area to a place that takes in only whoever is sent there, and nobody who flies past.</summary>
    public static void Widen(SceneObject place, Rect area)
    {
        BoxCollider box = Author.Add<BoxCollider>(Author.Object("Wide", place.FindBelow<PlayerTrigger>()!.SceneObject));
        box.Transform.Position = place.Transform.ToScenePoint(new(area.X + area.Width / 2, area.Y + area.Height / 2, 0));
        (box.Size, box.IsEnabled) = (new(area.Width, area.Height, Depth), false);
    }

    /// <summary>Adds a shape that turns where the flyer can go in.</summary>
    public Site Hints(string shape, string sound = "hint-1")
    {
        SceneObject hint = Author.Object("Hint", Root), mark = Author.Object("Shape", hint);
        Author.Add<Hint>(hint);
        mark.Transform.LocalPosition = new(0, 0, -0.05f);
        Author.Add<MeshFilter>(mark).SharedMesh = Author.Asset<Mesh>(HintMesh(m_Land.Bench, shape));
        MeshRenderer renderer = Author.Add<MeshRenderer>(mark);
        (renderer.SharedMaterial, renderer.IsEnabled) = (m_Land.Bench.Paper, false);
        Author.Add<HintShape>(mark).AudioClip = Author.Asset<SoundClip>($"content/sounds/{sound}.ogg");
        return this;
    }

    static TouchTrigger AddTrigger(SceneObject place, Rect area)
    {
        SceneObject trigger = Author.Object("Trigger", place);
        trigger.Transform.LocalPosition = new(area.X + area.Width / 2, area.Y + area.Height / 2, 0);
        BoxCollider box = Author.Add<BoxCollider>(trigger);
        (box.Size, box.IsTrigger) = (new(area.Width, area.Height, Depth), true);
        Author.Add<PlayerTrigger>(trigger);
        Author.Add<PlayerTriggerAdaptor>(trigger);
        return Author.Add<TouchTrigger>(trigger);
    }

    void AddPassage(SceneObject place, in Passage way)
    {
        PlayerBlocking blocking = Author.Add<PlayerBlocking>(place);
        blocking.ExitFrame = way.Exit;
        blocking.EarlyExitFrame = way.EarlyExit;
        blocking.EnterDirection = way.Enter;
        blocking.ExitDirection = way.Leave;
        Author.Object("PlayerIn", place).Transform.LocalPosition = new(way.In, 0);
        Author.Object("PlayerOut", place).Transform.LocalPosition = new(way.Out, 0);
        if (way.Way is { } along)
            blocking.Way = [.. Enumerable.Range(0, way.Exit).Select(along), way.Out];
        Author.Add<CameraBlocking>(place);
        Author.Object("CameraIn", place).Transform.LocalPosition = Eye(place, way.Eye ?? way.In);
        // From there it follows the flyer: a picture that jumps would lose the child.
        Author.Object("CameraOut", place).Transform.LocalPosition = Eye(place, way.Eye ?? way.In);
        if (way.Track is { } track)
            AddTrack(place, track);
    }

    void AddTrack(SceneObject place, (float Seconds, Vector2 At)[] track)
    {
        SceneObject tracking = Author.Object("CameraTracking", place);
        MotionClip clip = Author.Data<MotionClip>("track");
        clip.X = Smooth(track, at => Eye(place, at).X);
        clip.Y = Smooth(track, at => Eye(place, at).Y);
        clip.Z = Curve.Linear(0, CameraController.Depth, track[^1].Seconds, CameraController.Depth);
        Author.Add<MotionPlayer>(tracking).Clip = m_Land.Bench.Adopt($"content/sky/tracks/{m_Books}/{place.Name}.asset", clip);
        Author.Add<CameraTracking>(tracking);
    }

    /// <summary>A curve that goes through all keys without a jerk, and stands still between two that are alike.</summary>
    static Curve Smooth((float Seconds, Vector2 At)[] track, Func<Vector2, float> valueAt)
    {
        return new([.. track.Select((key, i) =>
        {
            bool isAtRest = i == 0 || i == track.Length - 1 || Value(i) == Value(i - 1) || Value(i) == Value(i + 1);
            float slope = isAtRest ? 0 : (Value(i + 1) - Value(i - 1)) / (track[i + 1].Seconds - track[i - 1].Seconds);
            return new CurveKey(key.Seconds, Value(i), slope, slope);
        })]);

        float Value(int i) => valueAt(track[i].At);
    }

    /// <summary>Where the camera stands to look at a point: before it, but never so low that what lies under the ground is seen, nor above the sky.</summary>
    static Vector3 Eye(SceneObject place, Vector2 at)
    {
        float ground = place.Transform.Position.Y;
        return new(at.X, Math.Clamp(ground + at.Y, Sight, Game.HeightInMeters - Sight) - ground, CameraController.Depth);
    }

    static MeshAnimator AddSounds(MeshAnimator animator)
    {
        Author.Add<MeshAudioPlayer>(animator.SceneObject);
        return animator;
    }

    /// <summary>The path of the mesh of a hint's shape, which is made if it isn't there yet. Hints measure in pixels of the drawing.</summary>
    static string HintMesh(Workbench bench, string shape)
    {
        string path = $"content/sky/hints/{shape}.svg";
        string mesh = $"content/sky/hints/{shape}/pixels-whole.mesh";
        if (bench.Find(mesh) is null)
            bench.Whole(Pose.Of(Drawings.Find(bench, shape)).At(default, Game.MetersToPixelsRatio).ToPart(path, "pixels"));
        return mesh;
    }
}

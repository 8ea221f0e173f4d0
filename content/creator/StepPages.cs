using Content.App;
using Content.Crew;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;
using Packer;

namespace Content.Creator;

/// <summary>What a child sees of each step: lists come down from above, and wheels in from the right.</summary>
static class StepPages
{
    const string Waiting = "content/creator/Waiting.template", PaintPath = "content/creator/Paint.template", Frame = "content/creator/Frame.template";

    /// <summary>Where a list lies, and where it waits: above that, out of sight on high screens, too.</summary>
    public static readonly Vector2 List = new(1.3f, 0), AboveList = new(1.3f, 15.5f);

    /// <summary>Where the bars that show a voice lie, and where they wait: beside the screen.</summary>
    public static readonly Vector2 Bars = new(4.4f, -0.1f), BesideBars = new(16, -0.1f);

    /// <summary>Where the object that keeps to the right edge of the screen begins, until it has found that edge, in scene units: out of sight on every screen.</summary>
    const float BeyondTheEdge = 16;

    /// <summary>The depth of the colours, seen from the list: in front of it.</summary>
    const float Colours = -8;

    public static void AddAssets(Workbench bench)
    {
        bench.Template(PaintPath, () => Wheels.AddPaint(bench, null).SceneObject);
        bench.Template(Frame, MakeFrame);
        bench.Template(Waiting, () =>
        {
            SceneObject waiting = Author.Object("waiting");
            bench.PlaceWhole(bench.Drawing("dressing-room")["option-waiting"], waiting).Sway(40, 2.4f).Transform.LocalPosition = default;
            return waiting;
        });
    }

    /// <summary>Makes the frame in which a list shows a character. It gives under a finger, which can pull the list all the same.</summary>
    static SceneObject MakeFrame()
    {
        SceneObject frame = Author.Object("frame").Bounces(8);
        frame.AnswersInPassing(null, "tap", 0.5f);
        return frame;
    }

    /// <summary>Adds a page that begins out of sight, at its first waypoint, and comes to its place at the second.</summary>
    public static WaypointMover AddPage(string name, SceneObject below, Vector2 place, Vector2 hidden)
    {
        SceneObject page = Author.Object(name, below);
        page.Transform.LocalPosition = new(hidden, 0);
        WaypointMover mover = Author.Add<WaypointMover>(page);
        mover.Moveable = Author.Add<Moveable>(page);
        mover.UseLocalPositions = true;
        mover.Spring = 0.1f;
        mover.Damping = 0.4f;
        mover.WaypointTransforms = [AddWaypoint(hidden), AddWaypoint(place)];
        return mover;

        Transform AddWaypoint(Vector2 at)
        {
            SceneObject waypoint = Author.Object($"{name} waypoint", below);
            waypoint.Transform.LocalPosition = new(at, 0);
            return waypoint.Transform;
        }
    }

    public static SceneObject AddRightEdge(SceneObject below, Camera camera)
    {
        SceneObject edge = Author.Object("right edge", below);
        edge.Transform.LocalPosition = new(BeyondTheEdge, 0, 0);
        ScreenEdgePositioner right = Author.Add<ScreenEdgePositioner>(edge);
        right.Camera = camera;
        right.Horizontal = HorizontalAlign.Right;
        right.Vertical = VerticalAlign.Middle;
        return edge;
    }

    public static HubStepView AddHub(Workbench bench, SceneObject views, Camera camera)
    {
        WaypointMover page = AddPage("hub", AddRightEdge(views, camera), new(-0.54f, 0), new(6, 0));
        HubStepView hub = Author.Add<HubStepView>(page.SceneObject);
        hub.WaypointMover = page;
        hub.Camera = camera;
        hub.Holder = StepPictures.Holder;
        (hub.WheelView, hub.GiftParticleLayer) = Wheels.AddHubWheel(bench, hub.SceneObject, camera);
        hub.GiftWrapper = Gifts.AddWrapper(bench, hub.SceneObject);
        hub.SceneObject.IsActive = false;
        return hub;
    }

    /// <param name="sounds">What is heard when something is chosen.</param>
    public static T AddList<T>(Workbench bench, SceneObject views, Camera camera, params ReadOnlySpan<string> sounds) where T : PlainItemStepView, new()
    {
        T view = Author.Add<T>(Author.Object(typeof(T).Name, views));
        view.WaypointMover = AddPage("options", view.SceneObject, List, AboveList);
        view.ItemScroller = Lists.AddList(bench, view.WaypointMover.SceneObject, camera, sounds);
        (view.ItemScroller.HorizontalAlignment, view.ItemScroller.VerticalAlignment) = (ScrollView.AlignmentHorizontal.Origin, ScrollView.AlignmentVertical.Origin);
        view.Placeholder = Author.Asset<SceneObject>(Waiting);
        view.SceneObject.IsActive = false;
        return view;
    }

    public static T AddColouredList<T>(Workbench bench, SceneObject views, Camera camera, params ReadOnlySpan<string> sounds) where T : ColoredItemStepView, new()
    {
        T view = AddList<T>(bench, views, camera, sounds);
        SceneObject edge = AddRightEdge(view.SceneObject, camera);
        edge.Transform.LocalPosition += new Vector3(0, 0, Colours);
        WaypointMover page = AddPage("colours", edge, new(-0.44f, 0), new(5, 0));
        Author.Add<ComesAlong>(page.SceneObject).View = view;
        view.ColorWheel = Wheels.AddColourWheel(bench, page.SceneObject, camera);
        view.ColorSampler = Author.Asset<SceneObject>(PaintPath).FindBelow<ColorSample>();
        return view;
    }

    public static VoiceStepView AddVoices(Workbench bench, SceneObject views, Camera camera)
    {
        VoiceStepView view = AddList<VoiceStepView>(bench, views, camera);
        WaypointMover page = AddPage("bars", view.SceneObject, Bars, BesideBars);
        Author.Add<ComesAlong>(page.SceneObject).View = view;
        view.AudioVisualizer = VoiceStage.AddBars(bench, page.SceneObject);
        // Animals answer by themselves.
        view.Shows(null, default, Lists.CellHeight);
        return view;
    }

    /// <summary>Lets a list show heads, with all that can be on them. The rest of each character is left out.</summary>
    public static T ShowsHeads<T>(this T view) where T : PlainItemStepView
    {
        OptionFrame frame = view.Shows(Slots.Head, new(0, 0.85f), 2.9f);
        (frame.Template, frame.Hidden) = (Author.Asset<SceneObject>(Frame), [.. Bodies.BelowTheHead]);
        return view;
    }

    /// <summary>Lets a list show whole characters, and who is smaller looks smaller.</summary>
    public static T ShowsPeople<T>(this T view) where T : PlainItemStepView
    {
        view.Shows(null, new(0, 1.98f), 6).Template = Author.Asset<SceneObject>(Frame);
        return view;
    }

    /// <summary>Lets a list show whatever is left of each character without these parts of it, as large as the card.</summary>
    public static T ShowsAllBut<T>(this T view, params ReadOnlySpan<string> hidden) where T : PlainItemStepView
    {
        OptionFrame frame = view.Shows(null, default, 0.1f);
        (frame.Template, frame.Hidden) = (Author.Asset<SceneObject>(Frame), [.. hidden]);
        return view;
    }

    static OptionFrame Shows(this PlainItemStepView view, string? slot, Vector2 center, float size)
    {
        OptionFrame frame = Author.Add<OptionFrame>(view.SceneObject);
        frame.Slot = slot is null ? null : Slots.Of(slot);
        frame.Center = center;
        frame.Size = size;
        frame.Opening = Lists.Opening;
        return frame;
    }
}

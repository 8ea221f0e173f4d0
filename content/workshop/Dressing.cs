using Content.App;
using Content.Creator;
using DezoApp.Pastimes;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Workshop;

/// <summary>
/// The controls of the dressing room, for whoever works on how they feel: <c>./play --scene dressing</c>. Each lies on a page that
/// comes in from the right. What they are filled with waits in "stock".
/// </summary>
sealed class Dressing : IContent
{
    static readonly string[] s_Steps = ["body", "skin", "head", "hair", "clothing", "hat", "eyewear", "covering", "wheelchair", "voice"];

    static readonly string[] s_Furniture = ["room-wall", "hat-shelf", "room-panels", "room-floor", "wall-picture-0", "wall-picture-1", "wall-picture-2", "folding-screen", "dresser", "costume-basket", "rug", "mirror", "curtain", "platform"];

    public void AddTo(Workbench bench)
    {
        Lists.AddAssets(bench);
        Gifts.AddAssets(bench);
        bench.Scene("content/workshop/Dressing.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("dressing");
        Author.Add<PastimeSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#F8E0BC");
        ArtSheet art = bench.Drawing("dressing-room");
        SceneObject room = StageSet.AddSheet(scene);
        foreach (string name in s_Furniture)
            bench.PlaceWhole(art["room"][name], room);
        SceneObject friend = bench.PlaceWhole(bench.Drawing("crew-people")["zahra"], room);
        friend.Transform.LocalPosition = new(art["platform"].Position, 0);

        SceneObject edge = Author.Object("right edge", scene);
        ScreenEdgePositioner right = Author.Add<ScreenEdgePositioner>(edge);
        right.Camera = camera;
        (right.Horizontal, right.Vertical) = (HorizontalAlign.Right, VerticalAlign.Middle);
        Wheels.AddHubWheel(bench, AddPage("hub", edge, new(-0.54f, 0), new(6, 0)), camera);
        Gifts.AddWrapper(bench, scene);
        Wheels.AddColourWheel(bench, AddPage("colours", edge, new(-0.44f, 0), new(5, 0)), camera);
        Lists.AddList(bench, AddPage("options", scene, new(1.3f, 0), new(1.3f, 9)), camera);
        Lists.AddList(bench, AddPage("voices", scene, new(1.3f, 0), new(1.3f, 9)), camera);
        VoiceStage.AddBars(bench, AddPage("voice", scene, new(4.4f, -0.1f), new(12, -0.1f)));
        AddWayBack(bench, scene, camera);
        AddStock(bench, scene, camera);
        return scene;
    }

    /// <summary>Its first waypoint is out of sight.</summary>
    static SceneObject AddPage(string name, SceneObject below, Vector2 place, Vector2 hidden)
    {
        SceneObject page = Author.Object(name, below);
        page.Transform.LocalPosition = new(hidden, 0);
        WaypointMover mover = Author.Add<WaypointMover>(page);
        (mover.Moveable, mover.UseLocalPositions, mover.Spring, mover.Damping) = (Author.Add<Moveable>(page), true, 0.1f, 0.3f);
        mover.WaypointTransforms = [AddWaypoint(hidden), AddWaypoint(place)];
        return page;

        Transform AddWaypoint(Vector2 at)
        {
            SceneObject waypoint = Author.Object($"{name} waypoint", below);
            waypoint.Transform.LocalPosition = new(at, 0);
            return waypoint.Transform;
        }
    }

    static void AddWayBack(Workbench bench, SceneObject scene, Camera camera)
    {
        SceneObject corner = Author.Object("upper left corner", scene);
        Author.Add<ScreenEdgePositioner>(corner).Camera = camera;
        SceneObject way = Author.Object("way back", corner).Bounces();
        way.Transform.LocalPosition = new(0.75f, -0.75f, -6);
        bench.PlaceWhole(bench.Drawing("dressing-room")["button-return"], way).Transform.LocalPosition = default;
        way.Answers(camera, "button").Priority = 10;
        Author.Add<TouchAreaObserver>(way);
    }

    static void AddStock(Workbench bench, SceneObject scene, Camera camera)
    {
        ArtSheet art = bench.Drawing("dressing-room");
        SceneObject stock = Author.Object("stock", scene);
        stock.IsActive = false;
        SceneObject steps = Author.Object("steps", stock);
        foreach (string name in s_Steps)
        {
            SceneObject step = Author.Object(name, steps);
            Author.Add<StaysUpright>(step);
            SceneObject picture = Author.Object("picture", step);
            foreach (ArtPart part in art[$"step-{name}"].Parts)
            {
                SceneObject placed = bench.PlaceWhole(part, picture);
                if (part.Name.EndsWith("-picture"))
                    placed.Bounces();
            }
            Gifts.AddGift(bench, step, picture);
            TouchArea area = step.Answers(camera, "select");
            (area.UseRendererBounds, area.Extents, area.PassTouchesThrough, area.Priority) = (false, new(0.62f), true, 1);
            Author.Add<TouchAreaObserver>(step);
        }
        Wheels.AddPaint(bench, Author.Object("paint", stock));
        SceneObject options = Author.Object("options", stock);
        foreach (string name in (string[])["hat-straw", "hat-tall", "hat-wool", "ball", "drum", "teapot", "apple", "cake-slice"])
        {
            SceneObject option = Author.Object(name, options);
            bench.PlaceWhole(bench.Drawing("toys")[name], Author.Object("toy", option).Bounces()).At(default, 1);
            TouchArea area = option.Answers(camera, "tap");
            (area.PassTouchesThrough, area.Priority) = (true, 1);
        }
        SceneObject voices = Author.Object("voices", stock);
        for (int i = 0; i < VoiceStage.Voices.Length; i++)
            VoiceStage.AddIcon(bench, voices, camera, i);
    }
}

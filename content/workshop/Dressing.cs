/*
 * Builds one scene: the furnished room with a friend in it, then a page for each control, then the
 * way back and the stock. The two wheels hang from an object at the right edge of the screen, the
 * other pages from the scene itself. The camera is made early because nearly every control needs
 * it for touches. The layer that comes with the hub wheel is kept until the end, when the gifts
 * are put on it.
 */
using Content.App;
using Content.Creator;
using DezoApp.Pastimes;
using DezoCore.Depth;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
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
    /// <summary>
    /// Each name must be a part of "room" in the drawing, and the parts are placed in this order,
    /// from the wall to the platform.
    /// </summary>
    static readonly string[] s_Furniture = ["room-wall", "hat-shelf", "room-panels", "room-floor", "wall-picture-0",
        "wall-picture-1", "wall-picture-2", "folding-screen", "dresser", "costume-basket", "rug", "mirror", "curtain", "platform"];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Dressing.scene", () => [Build(bench)]);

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
        // The friend stands where the drawing has the platform, so moving the platform there moves
        // both.
        friend.Transform.LocalPosition = new(art["platform"].Position, 0);

        SceneObject edge = StepPages.AddRightEdge(scene, camera);
        (_, Layer inFront) = Wheels.AddHubWheel(bench, StepPages.AddPage("hub", edge, new(-0.54f, 0), new(6, 0)).SceneObject, camera);
        Gifts.AddWrapper(bench, scene);
        Wheels.AddColourWheel(bench, StepPages.AddPage("colours", edge, new(-0.44f, 0), new(5, 0)).SceneObject, camera);
        // This page and the next one share the same two positions, so they cover each other if
        // both are in.
        Lists.AddList(bench, StepPages.AddPage("options", scene, StepPages.List, StepPages.AboveList).SceneObject, camera);
        Lists.AddList(bench, StepPages.AddPage("voices", scene, StepPages.List, StepPages.AboveList).SceneObject, camera);
        VoiceStage.AddBars(bench, StepPages.AddPage("voice", scene, StepPages.Bars, StepPages.BesideBars).SceneObject);
        AddWayBack(bench, scene, camera);
        AddStock(bench, scene, camera);
        // This comes last because it reaches only gifts that are already below the scene. The
        // stock is inactive, and a plain search would pass over whatever lies in it.
        foreach (HubIconGift gift in scene.FindAllBelow<HubIconGift>(includeInactive: true))
            gift.SetLayer(inFront);
        return scene;
    }

    static void AddWayBack(Workbench bench, SceneObject scene, Camera camera)
    {
        // The corner object is moved to the edge of the screen by its component, so the button is
        // a child with an offset of its own: 0.75 to the right and 0.75 down from the corner.
        SceneObject corner = Author.Object("upper left corner", scene);
        Author.Add<ScreenEdgePositioner>(corner).Camera = camera;
        SceneObject way = Author.Object("way back", corner).Bounces();
        way.Transform.LocalPosition = new(0.75f, -0.75f, -6);
        bench.PlaceWhole(bench.Drawing("dressing-room")["button-return"], way).Transform.LocalPosition = default;
        // The options in the stock have priority 1, so the way back wins where they overlap.
        way.Answers(camera, "button").Priority = 10;
        Author.Add<TouchAreaObserver>(way);
    }

    static void AddStock(Workbench bench, SceneObject scene, Camera camera)
    {
        SceneObject stock = Author.Object("stock", scene);
        // Switched off as a whole, so that nothing in it is seen or touched while it lies here.
        stock.IsActive = false;
        SceneObject steps = Author.Object("steps", stock);
        foreach (string name in StepPictures.Names)
            StepPictures.AddTouch(StepPictures.Make(bench, name, steps), camera);
        Wheels.AddPaint(bench, Author.Object("paint", stock));
        SceneObject options = Author.Object("options", stock);
        foreach (string name in (string[])["hat-straw", "hat-tall", "hat-wool", "ball", "drum", "teapot", "apple", "cake-slice"])
        {
            // The option itself takes the touches, and a child carries the bounce, so the toy can
            // move without moving the area that is touched.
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

using Content.App;
using Content.Creator;
using Content.Crew;
using Content.Moments;
using DezoAudio;
using DezoCore.Depth;
using DezoCrew.Analytics;
using DezoCrew.Creator;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoCrew.UI;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Rigs;
using DezoTouch;
using DezoUtils;
using Packer;
using Packer.Art;

namespace Content.Friends;

/// <summary>Where a child makes a friend: it stands before the mirror, and beside it a wheel leads to all that can be chosen.</summary>
sealed class DressingRoom : IContent
{
    /// <summary>The depths of the friend, of lists and wheels, and of the buttons in front of all. What lies on a wheel or in a list takes much room.</summary>
    const float Friend = -1, Views = -10, Buttons = -60;

    /// <summary>The size of the friend, compared to its drawing: it is larger, and flat, since it is made of many layers.</summary>
    static readonly Vector3 s_FriendSize = new(1.18f, 1.18f, 0.05f);

    const int Lamps = 12;

    /// <summary>The priority of what can be touched in the room: lists and wheels come before it.</summary>
    const int Behind = -1;

    /// <summary>The parts of the room that give under a finger.</summary>
    static readonly string[] s_Toys = ["hat-shelf", "wall-picture-0", "wall-picture-1", "wall-picture-2", "folding-screen", "dresser", "costume-basket", "clothes-rail"];

    /// <summary>What hangs above the awning, where only high screens show it.</summary>
    static readonly (string Part, Vector2 Place, float Size)[] s_High =
        [("wall-picture-0", new(2.2f, 3.6f), 1.7f), ("wall-picture-2", new(5.1f, 4.4f), 1.9f), ("hat-shelf", new(9.4f, 3.4f), 1.7f)];

    /// <summary>What lies on the floor before the mirror, where only high screens show it.</summary>
    static readonly (string Toy, Vector2 Place, float Size)[] s_Low =
        [("hat-straw", new(2.1f, -11.2f), 1.8f), ("cushion", new(5.4f, -13f), 2), ("hat-tall", new(8.3f, -11.4f), 1.8f), ("hat-wool", new(10.9f, -12.9f), 1.8f)];

    public void AddTo(Workbench bench) => bench.Scene("content/friends/DressingRoom.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("dressing room");
        CharacterCreatorSceneController controller = Author.Add<CharacterCreatorSceneController>(scene);
        controller.RigManager = Author.Add<RigManager>(scene);
        Author.Add<LookTargetMap>(scene);
        Camera camera = StageSet.AddCamera(scene, "#F8E0BC");
        camera.Transform.LocalPosition = new(0, 0, -100);
        AddMusic(scene);
        AddRoom(bench, scene, camera);

        CharacterCreatorController creator = Steps.AddCreator(bench, scene, VoiceStage.IconOf);
        CharacterPreview preview = AddFriend(bench, scene, camera, creator);
        CharacterCreatorView view = AddViews(bench, scene, camera, creator, preview);
        controller.CharacterCreator = creator;
        controller.CharacterPreview = preview;
        creator.View = view;
        Presentation end = scene.FindBelow<Presentation>()!;
        controller.Moments = end;
        end.Photographer = PhotoStudio.AddTo(bench, scene, creator, camera);
        end.Hub = scene.FindBelow<HubStepView>(includeInactive: true);
        SceneObject corner = Author.Object("upper left corner", scene);
        corner.Transform.LocalPosition = new(0, 0, Buttons);
        Author.Add<ScreenEdgePositioner>(corner).Camera = camera;
        view.BackButton = AddButton(bench, corner, camera, "button-return");
        controller.NavigateBackButton = AddButton(bench, corner, camera, "button-done");
        scene.AnswersEverywhere();
        AddObservers(scene, creator);
        return scene;
    }

    /// <summary>Adds the statistics of a visit, for a build that asks what is chosen here.</summary>
    static void AddObservers(SceneObject scene, CharacterCreatorController creator)
    {
        SceneObject home = Author.Object("analytics", scene);
        Author.Add<CrewAnalytics>(home);
        foreach (ICharacterCreatorStep? step in creator.Steps)
        {
            if (step is not ItemStepController { SceneObject: { } place } known)
                continue;
            SceneObject observer = Author.Object(place.Name.Replace("StepController", " Step"), home);
            CreatorStepAnalyticsObserver watching = Author.Add<CreatorStepAnalyticsObserver>(observer);
            (watching.View, watching.CharacterCreator) = (known.View, creator);
            if (step is not VoiceStepController voices)
                continue;
            VoiceStepAnalyticsObserver listening = Author.Add<VoiceStepAnalyticsObserver>(observer);
            (listening.VoiceStepView, listening.VoiceSubcontroller) = (voices.View as IVoiceStepView, place.Find<VoiceSubcontroller>());
        }
    }

    static void AddMusic(SceneObject scene)
    {
        SceneObject music = Author.Object("music", scene);
        music.AddSound("creator", ["creator"]);
        music.FindBelow<AudioSetElement>()!.Loop = true;
        Author.Add<CharacterCreatorMusicController>(music);
    }

    static void AddRoom(Workbench bench, SceneObject scene, Camera camera)
    {
        SceneObject room = StageSet.AddSheet(scene);
        foreach (ArtPart part in bench.Drawing("dressing-room")["room"].Parts)
        {
            if (s_Toys.Contains(part.Name))
                bench.Place(part, room).Bounces(4).Answers(camera, "tap").Priority = Behind;
            else if (part.Name == "mirror")
                AddMirror(bench, part, room, camera);
            else if (part.Name == "curtain")
                AddCurtain(bench, part, room, camera);
            else
                bench.PlaceWhole(part, room);
        }
        foreach ((string part, Vector2 place, float size) in s_High)
            bench.PlaceWhole(bench.Drawing("dressing-room")["room"][part], room).At(place, size).Lies(camera);
        foreach ((string toy, Vector2 place, float size) in s_Low)
            bench.PlaceWhole(bench.Drawing("toys")["toys"][toy], room).At(place, size).Lies(camera);
    }

    static void AddMirror(Workbench bench, ArtPart part, SceneObject room, Camera camera)
    {
        SceneObject mirror = bench.Place(part, room);
        Presentation end = Author.Add<Presentation>(mirror);
        for (int i = 1; i <= Lamps; i++)
        {
            mirror.Part($"mirror-bulb-{i}-glow").Breathe(8, 2.4f + i * 0.05f);
            // It shrinks by less than nothing: light swells.
            end.Lamps.Add(mirror.Part($"mirror-bulb-{i}").Bounces(-70).Find<BounceScaleBehaviour>()!);
        }
        mirror.AddSound("Presented", ControlSounds.TakesOf("presented"));
        // All lamps at once.
        mirror.Answers(camera, "tap").Priority = Behind - 1;
        mirror.Part("mirror-medal").Bounces().Answers(camera, "select").Priority = Behind;
    }

    static void AddCurtain(Workbench bench, ArtPart part, SceneObject room, Camera camera)
    {
        SceneObject curtain = bench.Place(part, room);
        curtain.Part("curtain-tassel").Sway(4, 2.6f);
        curtain.Part("curtain-hanging").Bounces(3).Answers(camera, "cloth-on").Priority = Behind;
    }

    static CharacterPreview AddFriend(Workbench bench, SceneObject scene, Camera camera, CharacterCreatorController creator)
    {
        SceneObject stage = Author.Object("stage", scene);
        stage.Transform.LocalPosition = bench.Drawing("dressing-room")["platform"].Position.AsVector3() + new Vector3(-6.4f, 4, Friend);
        SceneObject place = Author.Object("place", stage).Bounces(6);
        place.Transform.LocalScale = s_FriendSize;
        Author.Add<Grabbable>(place);
        TouchArea area = place.Answers(camera, "grab");
        area.UseRendererBounds = false;
        area.Center = new(0, 2);
        area.Extents = new(1.3f, 2.1f);
        Author.Add<TouchAreaGrabber>(place);

        CharacterPreview preview = Author.Add<CharacterPreview>(stage);
        (preview.Camera, preview.CharacterCreator) = (camera, creator);
        preview.Layer = Author.Add<Layer>(Author.Object("friend", place));
        preview.Behaviours = Manners.AddTo(stage, place);
        preview.Behaviours.CharacterCreator = creator;
        preview.Behaviours.ReactionProbability = 1;
        preview.Behaviours.MinReactionInterval = 2.5f;
        // There is room for it beside the wheel and beside the lists, so it never has to leave the mirror.
        preview.PositionMover = Author.Add<WaypointMover>(stage);
        preview.PositionMover.Moveable = Author.Add<Moveable>(place);
        preview.PositionMover.Spring = 0.1f;
        preview.PositionMover.Damping = 0.3f;
        preview.PositionMover.WaypointTransforms = [stage.Transform, stage.Transform, stage.Transform];
        return preview;
    }

    static CharacterCreatorView AddViews(Workbench bench, SceneObject scene, Camera camera, CharacterCreatorController creator, CharacterPreview preview)
    {
        SceneObject views = Author.Object("views", scene);
        views.Transform.LocalPosition = new(0, 0, Views);
        CharacterCreatorView root = Author.Add<CharacterCreatorView>(views);
        HubStepView hub = StepPages.AddHub(bench, views, camera);
        VoiceStepView voices = StepPages.AddVoices(bench, views, camera);
        voices.CharacterPreviewBehaviour = preview.Behaviours;
        PlainItemStepView[] steps =
        [
            StepPages.AddColouredList<BodyStepView>(bench, views, camera).ShowsPeople(),
            StepPages.AddColouredList<SkinFeatureStepView>(bench, views, camera).ShowsHeads(),
            StepPages.AddList<HeadShapeView>(bench, views, camera).ShowsHeads(),
            StepPages.AddColouredList<HairStepView>(bench, views, camera, "comb-1").ShowsHeads(),
            StepPages.AddColouredList<ClothingStepView>(bench, views, camera, "cloth-on-1").ShowsAllBut([Slots.Head, .. Bodies.Skin]),
            StepPages.AddList<HatStepView>(bench, views, camera, "hat-on-1").ShowsHeads(),
            StepPages.AddColouredList<EyewearStepView>(bench, views, camera, "glasses-on-1").ShowsHeads(),
            StepPages.AddColouredList<HeadCoveringStepView>(bench, views, camera, "cloth-on-1").ShowsHeads(),
            StepPages.AddColouredList<WheelchairStepView>(bench, views, camera, "wheelchair-brake-1").ShowsAllBut(),
            voices,
        ];
        LayAside(steps.OfType<HairStepView>().Single(), preview, Slots.CoverBack, Slots.CoverFront, Slots.Hat);
        LayAside(steps.OfType<HeadCoveringStepView>().Single(), preview, Slots.Hat);
        creator.FindBelow<HubStepController>()!.HubView = hub;
        foreach ((ItemStepController step, PlainItemStepView page) in creator.Steps.OfType<ItemStepController>().Zip(steps))
            step.ItemView = page;
        creator.FindBelow<VoiceStepController>()!.CharacterPreview = preview;
        (root.HubStepView, root.CharacterPreview) = (hub, preview);
        root.ViewOptions =
        [
            new(hub, null, CharacterCreatorView.PreviewSetting.Hub),
            .. steps.Select(static (step, i) => new CharacterCreatorView.ViewOptionData(step, StepPictures.Of(StepPictures.Names[i]), CharacterCreatorView.PreviewSetting.Side)),
        ];
        return root;
    }

    /// <summary>Takes off what would hide the choice while a step is shown, as in its list.</summary>
    static void LayAside(StepView step, CharacterPreview preview, params ReadOnlySpan<string> slots)
    {
        LaidAside aside = Author.Add<LaidAside>(step.SceneObject);
        (aside.Preview, aside.Slots) = (preview, [.. slots.ToArray().Select(Slots.Of)]);
    }

    /// <summary>Adds a button in the corner. Only what is seen of it can be touched, so one that has shrunk away is in nobody's way.</summary>
    static BouncyScalingButton AddButton(Workbench bench, SceneObject corner, Camera camera, string drawing)
    {
        SceneObject place = Author.Object(drawing, corner);
        place.Transform.LocalPosition = new(0.75f, -0.75f, 0);
        BouncyScalingButton button = Author.Add<BouncyScalingButton>(place);
        (button.BounceStrength, button.RequireTap) = (-0.12f, true);
        SceneObject disc = Author.Object("disc", place);
        disc.Transform.LocalScale = new(0.001f, 0.001f, 1);
        bench.PlaceWhole(bench.Drawing("dressing-room")[drawing], disc).Bounces().Transform.LocalPosition = default;
        Author.Add<Scaleable>(disc);
        button.Spring = Author.Add<ScaleSpring>(disc);
        button.Spring.Stiffness = 0.12f;
        button.Spring.Damping = 0.25f;
        button.Spring.RestOffset = -1;
        disc.Answers(camera, "button").Priority = 10;
        button.TouchHandler = Author.Add<TouchAreaObserver>(disc);
        return button;
    }
}

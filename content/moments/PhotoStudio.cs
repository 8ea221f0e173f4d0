using Content.Crew;
using Content.Playset;
using DezoCore.Depth;
using DezoCrew.Creator;
using DezoCrew.Creator.Moments;
using DezoPlayset.Core;
using Packer;
using Packer.Art;

namespace Content.Moments;

/// <summary>
/// Photographs whoever leaves the creator before one of three backdrops: <c>./play --scene photo</c>. Nothing of it is ever seen on the
/// screen.
/// </summary>
static class PhotoStudio
{
    /// <summary>The names of the backdrops. Each is a group of the drawing: "photo-meadow", with a "-spot-" wherever a friend may stand.</summary>
    static readonly string[] s_Backdrops = ["meadow", "stage", "night"];

    /// <summary>The size of a friend, compared to its drawing. It is a little larger, or the picture would be all landscape.</summary>
    const float FriendSize = 1.1f;

    /// <summary>Half the height of what the camera sees, which is a whole backdrop, in scene units.</summary>
    const float CameraSize = 3.2f;

    /// <summary>How much a change in each group of slots counts for another photo: 100 make one.</summary>
    static readonly (int Score, string[] Slots)[] s_Changes =
    [
        (50, [.. Slots.Clothes.Select(static place => place.Slot)]),
        (50, [Slots.Head]),
        (50, Slots.Hair),
        (35, [Slots.Hat, Slots.CoverBack, Slots.CoverFront]),
        (35, [Slots.Glasses]),
        (35, [Slots.SkinFeature]),
    ];

    public static CreatorMomentsController AddTo(Workbench bench, SceneObject scene, ICharacterCreator creator, Camera eye)
    {
        SceneObject studio = Author.Object("photo studio", scene);
        CreatorMomentsController controller = Author.Add<CreatorMomentsController>(studio);
        (controller.CharacterCreator, controller.ToyCamera) = (creator, ToyCameraTemplate.AddTo(bench, eye));
        controller.SlotChangeScores = [.. s_Changes.Select(static change => new SlotGroupScore([.. change.Slots.Select(Slots.Of)], change.Score))];

        SceneObject set = Author.Object("set", studio);
        CreatorMomentCapturer capturer = controller.MomentCapturer = Author.Add<CreatorMomentCapturer>(set);
        capturer.Layer = Author.Add<Layer>(set);
        foreach (string backdrop in s_Backdrops)
            capturer.ShotConfigs.Add(AddShot(bench, bench.Drawing("crew-home")[$"photo-{backdrop}"], set));
        return controller;
    }

    static ShotConfig AddShot(Workbench bench, ArtPart backdrop, SceneObject set)
    {
        SceneObject root = PlaysetStage.AddLayer(backdrop.Name, set);
        root.IsActive = false;
        List<Layer> spots = [];
        foreach (ArtPart part in backdrop.Parts)
        {
            bool isSpot = part.Name.Contains("-spot-", StringComparison.Ordinal);
            SceneObject layer = PlaysetStage.AddLayer(part.Name, root, part.Position);
            bench.PlaceWhole(part, layer).Transform.LocalPosition = default;
            if (!isSpot)
                continue;
            layer.Transform.LocalScale = new(FriendSize, FriendSize, 1);
            spots.Add(layer.Find<Layer>()!);
        }
        SceneObject eye = Author.Object("camera", root);
        return new(root.Find<Layer>(), [.. spots], eye.Transform, CameraSize, typeof(FootAnchor).FullName);
    }
}

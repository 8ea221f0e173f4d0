using System.Collections;
using DezoCore.Depth;
using DezoCrew.Utils;
using DezoMoments;
using DezoPlayset.Utils;
using DezoUtils;

namespace DezoCrew.Creator.Moments;

/// <summary>One way to take a photo.</summary>
/// <param name="BackgroundRoot">What stands behind and before the character.</param>
/// <param name="CharacterPositions">Where the character can stand; without any, at the background's origin.</param>
/// <param name="CameraPosition">Where the camera is. Without it, it looks at the middle of the character.</param>
/// <param name="CameraSize">Half the height of what is seen, in scene units; 0 is the usual one, and below 0 it is as many times half the character's height.</param>
/// <param name="AnchorType">The class of a component on the character. Its object comes to the height of the place, instead of the character's origin.</param>
[SceneData]
public readonly partial record struct ShotConfig(Layer? BackgroundRoot, Layer?[] CharacterPositions, Transform? CameraPosition, float CameraSize, string? AnchorType);

/// <summary>Takes photos of characters before painted backgrounds: a small studio, of which nothing is ever seen on the screen.</summary>
public sealed partial class CreatorMomentCapturer : Component
{
    public const int CameraLayerId = MomentImageCapturer.Layer;
    const float UsualCameraSize = 1.6f;

    /// <summary>The photo's width to its height.</summary>
    [SceneData] public float AspectRatio { get; set; } = 1;
    [SceneData] public int PixelHeight { get; set; } = 512;

    /// <summary>The layer on which the backgrounds and the character lie.</summary>
    [SceneData, Find] public partial Layer? Layer { get; set; }
    [SceneData] public List<ShotConfig> ShotConfigs { get; set; } = [];

    /// <summary>
    /// Photographs a copy of the character before one of the backgrounds. The answer always comes; it is null when there is no picture.
    /// </summary>
    public void CaptureCharacter(SceneObject? character, Action<Texture?>? completed)
    {
        StopAllRoutines();
        if (SceneObject.IsActiveInTree)
            StartRoutine(CaptureAsync(character, completed));
        else
            completed?.Invoke(null);
    }

    protected override void Wake()
    {
        ShotConfigs.RemoveAll(static shot => !shot.BackgroundRoot.Exists());
        HideBackgrounds();
    }

    IEnumerator CaptureAsync(SceneObject? character, Action<Texture?>? completed)
    {
        Texture? picture = null;
        SceneObject? copy = null;
        MomentImageCapturer? capturer = null;
        try
        {
            if (!character.Exists() || ShotConfigs.Count == 0)
                yield break;
            Layer root = Layer ??= SceneObject.Add<Layer>();
            ShotConfig shot = Chance.Pick(ShotConfigs);
            copy = CharacterCreatorUtil.Duplicate(character);
            ShowBackground(root, shot.BackgroundRoot!);
            AddCharacter(copy, shot);
            capturer = MomentImageCapturer.Create(Camera.Main);
            if (capturer?.Camera is not { } camera)
                yield break;
            AddCapturer(root, capturer, camera, copy, shot);
            root.SceneObject.SetLayer(CameraLayerId);
            yield return Wait.EndOfFrame;
            capturer.Capture(taken => picture = taken);
        }
        finally
        {
            // Also when another photo is asked for in the meantime, or the scene ends.
            copy.OrNull()?.Destroy();
            capturer.OrNull()?.SceneObject.Destroy();
            HideBackgrounds();
            completed?.Invoke(picture);
        }
    }

    static void ShowBackground(Layer root, Layer background)
    {
        background.Transform.Position = Vector3.Zero;
        root.Add(background);
        background.SceneObject.IsActive = true;
    }

    void HideBackgrounds()
    {
        foreach (ShotConfig shot in ShotConfigs)
            shot.BackgroundRoot.OrNull()?.SceneObject.IsActive = false;
    }

    static void AddCharacter(SceneObject character, in ShotConfig shot)
    {
        Layer[] spots = [.. (shot.CharacterPositions ?? []).OfType<Layer>().Where(static spot => spot.Exists())];
        Layer spot = spots.Length > 0 ? Chance.Pick(spots) : shot.BackgroundRoot!;
        // Each has something on the ground for whoever stands there, such as a shadow.
        foreach (Layer other in spots)
            other.SceneObject.IsActive = other == spot;
        Layer layer = character.GetOrAddComponent<Layer>()!;
        // Asleep, it would have neither anchors nor depth.
        character.IsActive = true;
        Vector3 target = spot.Transform.Position;
        if (TypeUtil.GetType(shot.AnchorType) is { } anchorType && Array.Find(character.FindAllBelow<Component>(), anchorType.IsInstanceOfType) is { } anchor)
            target.Y += anchor.Transform.ToLocalPoint(character.Transform.Position).Y;
        character.Transform.Position = target;
        spot.Add(layer);
        (character.Transform.LocalRotation, character.Transform.LocalScale) = (Quaternion.Identity, Vector3.One);
    }

    void AddCapturer(Layer root, MomentImageCapturer capturer, Camera camera, SceneObject character, in ShotConfig shot)
    {
        Bounds bounds = character.CalculateRendererBounds<MeshRenderer>();
        if (shot.CameraPosition.OrNull() is { } place)
            (camera.Transform.Position, camera.Transform.Rotation) = (place.Position, place.Rotation);
        else
            (camera.Transform.Position, camera.Transform.Rotation) = (new(0, bounds.Center.Y, 0), Quaternion.Identity);
        // In front of everything.
        root.Add(capturer.SceneObject.GetOrAddComponent<Layer>()!);
        camera.IsOrthographic = true;
        camera.OrthographicSize = shot.CameraSize switch { > 0 => shot.CameraSize, 0 => UsualCameraSize, _ => -shot.CameraSize * bounds.Extents.Y };
        camera.Near = 0.01f;
        camera.Far = 1000;
        camera.Layers = 1u << CameraLayerId;
        camera.Viewport = new(0, 0, 1, 1);
        camera.Clear = CameraClear.Color;
        camera.Background = Color.White;
        camera.Aspect = AspectRatio;
        capturer.Height = PixelHeight;
    }
}

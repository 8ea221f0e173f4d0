using DezoApp;
using DezoCrew.Home;
using DezoCrew.UI;
using DezoEngine;
using DezoTouch;
using DezoTouch.Depth;
using PaperTheatre.Painting;
using Quillory;
using Stagehand.UI;

namespace Tests;

/// <summary>Whether a screen of any shape shows what leads on.</summary>
static class ScreenFit
{
    static Rect Screen => new(0, 0, DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height);

    /// <summary>As a window does that is pulled into another shape: the device is held upright, or lies.</summary>
    public static void Resize(int width, int height)
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        screen.RotatesToPortrait = screen.RotatesToPortraitUpsideDown = height > width;
        screen.RotatesToLandscapeLeft = screen.RotatesToLandscapeRight = height <= width;
        screen.Resize(width, height);
    }

    public static void Check(List<string> wrong)
    {
        (string shape, Rect screen) = ($"{Screen.Width} x {Screen.Height}", Screen);
        foreach (Control control in Scene.FindAllAnywhere<Control>())
        {
            // Lists can be pulled.
            if (control.FindAbove<Mask>() is null && control.FindAbove<Canvas>() is { } canvas && !Holds(screen, canvas.ToScreen(control.Transform, control.Transform.Rect)))
                wrong.Add($"At {shape}, '{control.Name}' is cut off.");
        }
        Component[] doors =
        [
            .. Scene.FindAllAnywhere<HomeButton>(), .. Scene.FindAllAnywhere<BouncyScalingButton>(), .. Scene.FindAllAnywhere<HubStage>(),
            .. Scene.FindAllAnywhere<Cabin>(), .. Scene.FindAllAnywhere<MenuButton>(),
        ];
        Rect[] photos = [.. Scene.FindAllAnywhere<PhotoPlace>().Select(static place => Place(place.Picture!.Bounds))];
        if (!photos.All(photo => Holds(screen, photo)))
            wrong.Add($"At {shape}, a photo hangs out of sight.");
        // Toys can be carried everywhere.
        int nearestToy = Scene.FindAllAnywhere<LayerRankedTouchPriority>().Max(static toy => toy.Find<TouchArea>()?.Priority) ?? int.MinValue;
        foreach (TouchArea door in doors.Select(static door => door.FindAllBelow<TouchArea>().FirstOrDefault(static area => !area.TouchAnywhere)).OfType<TouchArea>())
        {
            if (!screen.Contains(door.Camera!.SceneToScreen(door.Bounds.Center).AsVector2()))
                wrong.Add($"At {shape}, '{door.Name}' is out of reach.");
            if (door.Priority <= nearestToy)
                wrong.Add($"At {shape}, toys take the touches of '{door.Name}'.");
            if (photos.Any(photo => photo.Overlaps(Place(door.Bounds, door.Camera))))
                wrong.Add($"At {shape}, '{door.Name}' hides a photo.");
        }
    }

    public static bool Shows(Transform thing) => Screen.Contains(Place(thing.Position));
    public static bool ShowsAnyOf(Component thing) => thing.FindAllBelow<MeshRenderer>().Any(static part => Screen.Overlaps(Place(part.Bounds)));

    /// <summary>What can be touched and is seen only in part: a side of the screen cuts it off, or the home button lies over it.</summary>
    public static IEnumerable<string> FindHalfSeen(Component scene)
    {
        Rect[] home = [.. scene.FindAllBelow<HomeButton>().SelectMany(static button => button.FindAllBelow<MeshRenderer>().Select(part => Place(part.Bounds, button.FindBelow<Camera>())))];
        foreach (TouchArea area in scene.FindAllBelow<TouchArea>().Where(static area => !area.TouchAnywhere && area.Camera is not null && area.FindAbove<HomeButton>() is null))
        {
            Rect place = Place(area.Bounds, area.Camera);
            bool isCut = (place.X < 0 && place.Max.X > 0) || (place.X < Screen.Width && place.Max.X > Screen.Width);
            if (isCut || home.Any(part => part.Overlaps(place)))
                yield return $"'{area.Name}' at {Screen.Width} x {Screen.Height}";
        }
    }

    /// <summary>
    /// What the edge cuts off, be it in a later picture of a flip-book. Where other things lie beyond the edge, the scene goes on there, and
    /// nothing is missing; nor is it of a hill that goes from one edge to the other.
    /// </summary>
    public static IEnumerable<string> FindCutOff()
    {
        (string Name, Rect Place)[] parts = [.. Scene.FindAllAnywhere<MeshRenderer>().Where(static part => part.IsOn)
            .Select(static part => (part.Name, Place: PlaceOfAll(part))).Where(static part => part.Place.Size != default)];
        return parts.All(static part => Screen.Overlaps(part.Place))
            ? parts.Where(static part => part.Place.Width < Screen.Width && !Holds(Screen, part.Place)).Select(static part => part.Name)
            : [];
    }

    static Rect PlaceOfAll(MeshRenderer part) =>
        Place(part.Find<MeshAnimator>()?.Animation is { } book ? book.Bounds.Transformed(part.Transform.LocalToScene) : part.Bounds);

    static Rect Place(in Bounds inScene, Camera? eye = null) => Rect.FromMinMax(Place(inScene.Min, eye), Place(inScene.Max, eye));
    static Vector2 Place(Vector3 inScene, Camera? eye = null) => (eye ?? Camera.Main ?? Scene.FindAnywhere<Camera>()!).SceneToScreen(inScene).AsVector2();

    /// <summary>But for what rounding makes of it.</summary>
    static bool Holds(in Rect screen, in Rect part) => part.Min.X > -1 && part.Min.Y > -1 && part.Max.X < screen.Max.X + 1 && part.Max.Y < screen.Max.Y + 1;
}

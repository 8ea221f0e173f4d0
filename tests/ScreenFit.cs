using DezoApp;
using DezoCrew.Home;
using DezoCrew.UI;
using DezoTouch;
using DezoTouch.Depth;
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
        Component[] doors = [.. Scene.FindAllAnywhere<HomeButton>(), .. Scene.FindAllAnywhere<BouncyScalingButton>(), .. Scene.FindAllAnywhere<HubStage>(), .. Scene.FindAllAnywhere<Cabin>(), .. Scene.FindAllAnywhere<MenuButton>()];
        // Toys can be carried everywhere.
        int nearestToy = Scene.FindAllAnywhere<LayerRankedTouchPriority>().Max(static toy => toy.Find<TouchArea>()?.Priority) ?? int.MinValue;
        foreach (TouchArea door in doors.Select(static door => door.FindAllBelow<TouchArea>().FirstOrDefault(static area => !area.TouchAnywhere)).OfType<TouchArea>())
        {
            if (!screen.Contains(door.Camera!.SceneToScreen(door.Bounds.Center).AsVector2()))
                wrong.Add($"At {shape}, '{door.Name}' is out of reach.");
            if (door.Priority <= nearestToy)
                wrong.Add($"At {shape}, toys take the touches of '{door.Name}'.");
        }
    }

    public static bool Shows(Transform thing) => Screen.Contains(Place(thing.Position));
    public static bool ShowsAnyOf(Component thing) => thing.FindAllBelow<MeshRenderer>().Any(static part => Screen.Overlaps(Rect.FromMinMax(Place(part.Bounds.Min), Place(part.Bounds.Max))));

    static Vector2 Place(Vector3 inScene) => Camera.Main!.SceneToScreen(inScene).AsVector2();

    /// <summary>But for what rounding makes of it.</summary>
    static bool Holds(in Rect screen, in Rect part) => part.Min.X > -1 && part.Min.Y > -1 && part.Max.X < screen.Max.X + 1 && part.Max.Y < screen.Max.Y + 1;
}

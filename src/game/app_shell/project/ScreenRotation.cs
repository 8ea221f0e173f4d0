/*
 * Takes a snapshot of the screen's four permitted rotations and its orientation, which Apply later
 * writes back to the screen of the device profile that is current then.
 */
namespace DezoApp.Project;

/// <summary>How the device is held, and how the player may turn it.</summary>
readonly record struct ScreenRotation(bool Portrait, bool PortraitUpsideDown, bool LandscapeLeft, bool LandscapeRight, ScreenOrientation Orientation)
{
    static DeviceScreen Screen => DeviceProfile.Current.Screen;

    public static ScreenRotation Current => new(
        Screen.RotatesToPortrait, Screen.RotatesToPortraitUpsideDown, Screen.RotatesToLandscapeLeft, Screen.RotatesToLandscapeRight, Screen.Orientation);

    public void Apply()
    {
        (Screen.RotatesToPortrait, Screen.RotatesToPortraitUpsideDown) = (Portrait, PortraitUpsideDown);
        (Screen.RotatesToLandscapeLeft, Screen.RotatesToLandscapeRight) = (LandscapeLeft, LandscapeRight);
        // Set last, when the permitted rotations are already those of the snapshot.
        Screen.Orientation = Orientation;
    }
}

namespace DezoCrew.Utils;

public static class CrewDeviceSupportUtil
{
    /// <summary>Android 5.1 and 7.1, whose drivers for some cards draw recoloured meshes wrongly.</summary>
    const int FirstFaulty = 22, SecondFaulty = 25;

    /// <summary>Whether recoloured meshes look right on this device.</summary>
    public static bool IsDeviceSupported => !(
        Session.Current.Settings.Graphics is { } graphics
        && graphics.Name.Contains("Adreno", StringComparison.Ordinal)
        && graphics.Version.Contains("OpenGL ES 3.0", StringComparison.Ordinal)
        && DeviceProfile.Current is { Platform: DevicePlatform.Android, SystemVersion: FirstFaulty or SecondFaulty });
}

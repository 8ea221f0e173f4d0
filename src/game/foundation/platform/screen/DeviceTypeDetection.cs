namespace DezoLayout;

/// <summary>Tells phones from tablets.</summary>
public static class DeviceTypeDetection
{
    static readonly PerSession<IDeviceTypeDetectionPlatform> s_DetectionPlatform = new(static () => DeviceProfile.Current.Screen.Dpi > 0
        ? new AndroidDeviceTypeDetectionPlatform()
        : new DefaultDeviceTypeDetectionPlatform());

    public static bool IsPhoneSize(Vector2 size) => s_DetectionPlatform.Value.IsPhoneSize(size);
}

public interface IDeviceTypeDetectionPlatform
{
    /// <summary>Whether a screen of that size, in pixels, is a phone's.</summary>
    bool IsPhoneSize(Vector2 size);
}

/// <summary>Tells phones from tablets by the diagonal of the screen, where its density is known.</summary>
public sealed class AndroidDeviceTypeDetectionPlatform : IDeviceTypeDetectionPlatform
{
    const float MaxPhoneSizeInches = 7;

    public bool IsPhoneSize(Vector2 size) => (size / DeviceProfile.Current.Screen.Dpi).Length() < MaxPhoneSizeInches;
}

/// <summary>Tells phones from tablets by the shape of the screen: phones are longer.</summary>
public sealed class DefaultDeviceTypeDetectionPlatform : IDeviceTypeDetectionPlatform
{
    public bool IsPhoneSize(Vector2 size) => (ScreenUtility.IsLandscape ? size.X / size.Y : size.Y / size.X) > 47 / 34f;
}

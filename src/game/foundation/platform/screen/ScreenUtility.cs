namespace DezoLayout;

/// <summary>
/// The screen in points, the unit that layouts are made in. The shorter side has 320 points on a phone, 768 on a tablet and 800 on any
/// Android device, however many pixels these are. Only a coarse screen has one point for each pixel.
/// </summary>
public static class ScreenUtility
{
    public const int PHONE_WIDTH_IN_POINTS = 480;
    public const int PHONE_HEIGHT_IN_POINTS = 320;
    public const int PAD_WIDTH_IN_POINTS = 1024;
    public const int PAD_HEIGHT_IN_POINTS = 768;
    public const int KINDLE_WIDTH_IN_POINTS = 1280;
    public const int KINDLE_HEIGHT_IN_POINTS = 800;
    public const int STANDARD_DPI = 167;
    public const int STANDARD_KINDLE_DPI = 216;

    public static bool IsEditor => DeviceProfile.Current.Platform == DevicePlatform.Editor;

    /// <summary>Whether the device counts as the large tablet of that name, as every Android device does.</summary>
    public static bool IsKindle => DeviceProfile.Current.Platform == DevicePlatform.Android;

    public static bool IsPhone => !IsKindle && IsPhoneSize(Size);
    public static bool IsLandscape => Screen.Width > Screen.Height;

    /// <summary>The size of the screen, in pixels.</summary>
    public static Vector2 Size => new(Screen.Width, Screen.Height);

    public static float Aspect => AspectFromSize(Size);

    /// <summary>Whether the screen has more pixels than its points need.</summary>
    public static bool IsRetina => Screen.Dpi > (IsKindle ? STANDARD_KINDLE_DPI : STANDARD_DPI);

    public static float PointsToPixelsRatio => !IsRetina
        ? 1
        : Math.Min(Screen.Width, Screen.Height) / (float)(IsKindle ? KINDLE_HEIGHT_IN_POINTS : IsPhone ? PHONE_HEIGHT_IN_POINTS : PAD_HEIGHT_IN_POINTS);

    public static float HeightInPoints => CalculateHeightInPoints();
    public static float WidthInPoints => HeightInPoints * Aspect;
    public static Vector2 SizeInPoints => new(WidthInPoints, HeightInPoints);

    static DeviceScreen Screen => DeviceProfile.Current.Screen;

    public static float AspectFromSize(Vector2 size) => size.X / size.Y;

    public static bool IsPhoneSize(Vector2 size) => DeviceTypeDetection.IsPhoneSize(size);

    public static float CalculateHeightInPoints()
    {
        if (!IsEditor)
            return Screen.Height / PointsToPixelsRatio;
        // A tool's window has no density to go by, so its shorter side stands for that of the device.
        int shorterSide = IsPhone ? PHONE_HEIGHT_IN_POINTS : PAD_HEIGHT_IN_POINTS;
        return IsLandscape ? shorterSide : shorterSide / Aspect;
    }
}

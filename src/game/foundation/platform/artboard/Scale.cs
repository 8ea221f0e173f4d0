namespace DezoLayout;

public enum ScaleDevice { Unknown, Phone, Tablet }

/// <summary>The choice by which an author has set the factors of a <see cref="Scale"/>. The game only reads the factors.</summary>
public enum ScalePreset { None, Phone, Tablet, Custom }

/// <summary>Shows an object larger or smaller on one kind of device than on the other.</summary>
public sealed partial class Scale : LayoutComponent
{
    /// <summary>The kind of this device. A phone is what isn't higher than a large phone, lying down.</summary>
    public static ScaleDevice Device => DeviceSizeInInches.Y <= PhoneSizeInInches.Y ? ScaleDevice.Phone : ScaleDevice.Tablet;

    /// <summary>The size of the screen: the longer side, then the shorter.</summary>
    public static Vector2 DeviceSizeInInches
    {
        get
        {
            DeviceScreen screen = DeviceProfile.Current.Screen;
            return new Vector2(Math.Max(screen.Width, screen.Height), Math.Min(screen.Width, screen.Height)) / screen.Dpi;
        }
    }

    public static Vector2 PhoneSizeInInches => new Vector2(1980, 1080) / 401;
    public static Vector2 TabletSizeInInches => new Vector2(2048, 1536) / 264;

    /// <summary>The scale of the object on each kind of device, in the order of <see cref="ScaleDevice"/>.</summary>
    [SceneData] internal float[] Factors { get; set; } = [];

    [SceneData] internal ScalePreset Preset { get; set; }
    [SceneData] public bool HalfScaleInPhonePortrait { get; internal set; }

    public float Factor => Factors is { Length: 3 } ? Factors[(int)Device] : 1;

    [Find] public partial Align? Align { get; set; }

    public override void Apply()
    {
        bool isHalf = HalfScaleInPhonePortrait && Device == ScaleDevice.Phone
            && DeviceProfile.Current.Screen.Orientation is ScreenOrientation.Portrait or ScreenOrientation.PortraitUpsideDown;
        Transform.LocalScale = new(Factor * (isHalf ? 0.5f : 1));
        Align?.Apply();
    }

    protected override void Reset()
    {
        base.Reset();
        (Preset, Factors) = (ScalePreset.None, [1, 1, 1]);
    }
}

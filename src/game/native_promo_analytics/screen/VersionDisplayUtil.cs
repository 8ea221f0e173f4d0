using DezoPlatform;
using Stagehand.UI;

namespace DezoBiz;

/// <summary>
/// Shows for a while which version this is, when three fingers lie on the screen for long enough. Parents are asked for it by whoever
/// helps them. Resting fingers show it once.
/// </summary>
public sealed class VersionDisplayUtil : Component
{
    const int MinTouchCount = 3;
    const float TouchDuration = 3, DisplayDuration = 10;

    float m_Held;
    SceneObject? m_Sign;

    public string VersionText { get; private set; } = "";

    /// <summary>The game time at which the version goes again.</summary>
    public float DisplayExpiryTime { get; private set; }

    /// <summary>Whether the version is shown. It goes by the clock, whatever the fingers do.</summary>
    public bool Display => m_Sign.Exists();

    public void ExtendDisplayExpiryTime(float minExtension) => DisplayExpiryTime = MathF.Max(DisplayExpiryTime, Clock.Now + minExtension);

    protected override void Start() => VersionText = PlatformUtil.GetSettings<ProductInfo>() is { } product
        ? FormattableString.Invariant($"{product.Version}.{product.Build} ({PlatformUtil.ActivePlatform}) built with {nameof(Stagehand)} {typeof(Session).Assembly.GetName().Version?.ToString(2)}")
        : "Version info not found.";

    protected override void Update()
    {
        bool wasHeld = m_Held >= TouchDuration;
        m_Held = Input.Fingers.Length >= MinTouchCount ? m_Held + Clock.Delta : 0;
        if (m_Held >= TouchDuration && !wasHeld)
            Show();
        if (Clock.Now >= DisplayExpiryTime)
            Hide();
    }

    protected override void Disabled() => Hide();

    void Show()
    {
        Log.Guard(static () => Facade.TrackEvent("Display Version"), this);
        ExtendDisplayExpiryTime(DisplayDuration);
        if (!Display)
            m_Sign = MakeSign(VersionText);
    }

    void Hide()
    {
        m_Sign.OrNull()?.Destroy();
        m_Sign = null;
    }

    /// <summary>Makes a strip with a text, along the upper edge of what no notch covers.</summary>
    static SceneObject MakeSign(string text)
    {
        const float height = 48;
        SceneObject sign = new("version");
        sign.Add<Canvas>().Order = 20;
        sign.Add<CanvasScaler>();
        SceneObject strip = new("strip", sign);
        strip.Add<Image>().Color = Color.Black.WithAlpha(0.6f);
        DeviceScreen screen = DeviceProfile.Current.Screen;
        float top = screen.SafeArea!.Value.Max.Y / screen.Height;
        (strip.Transform.AnchorMin, strip.Transform.AnchorMax) = (new(0, top), new(1, top));
        (strip.Transform.OffsetMin, strip.Transform.OffsetMax) = (new(0, -height), default);
        SceneObject words = new("text", strip);
        Label label = words.Add<Label>();
        (label.Text, label.Settings) = (text, new() { Size = 24, HasBestFit = true, MaxSize = 24, Style = FontStyle.Bold, Alignment = TextAlignment.MiddleCenter });
        words.Transform.Stretch();
        return sign;
    }
}

using System.Collections;
using DezoAudio;

namespace Quillory.Environment.Weather;

/// <summary>Rain: a few sheets of drops that jump about before the camera.</summary>
public sealed partial class RainWeatherElement : WeatherElement
{
    const int Count = 10;

    /// <summary>In seconds.</summary>
    const float FadeDuration = 3;

    static readonly Vector3 s_BoxSize = new(8, 8, 1);
    static readonly Wait s_BetweenJumps = Wait.Seconds(0.1f);

    Cached<Camera> m_Camera;

    [FindBelow] public partial AudioSet? AudioSet { get; }

    public override WeatherElementType Type => WeatherElementType.Rain;

    public RainDrop[] RainDrops { get; private set; } = [];

    Transform? CameraTransform => m_Camera.Get(this, WeatherCamera.Of)?.Transform;

    protected override void Wake()
    {
        GenerateRainDrops();
        ToggleRainDropsVisibility(false);
    }

    protected override void Begin()
    {
        ToggleRainDropsVisibility(true);
        StartRoutine(AnimateRainDrops());
        StartRoutine(PlayThunderSoundEffects());
        AudioSet?.FadeIn("RainLoop", FadeDuration);
    }

    protected override void End()
    {
        ToggleRainDropsVisibility(false);
        StopRoutines(nameof(AnimateRainDrops));
        StopRoutines(nameof(PlayThunderSoundEffects));
        AudioSet?.FadeOut("RainLoop", FadeDuration);
    }

    void GenerateRainDrops()
    {
        if (FindBelow<RainDrop>() is not { } template)
            return;
        RainDrops = new RainDrop[Count];
        RainDrops[0] = template;
        for (int i = 1; i < Count; i++)
        {
            RainDrop drop = RainDrops[i] = template.Copy(SceneObject);
            drop.Transform.Position = template.Transform.Position;
            drop.Transform.Angles = new(0, 0, Chance.Range(-2.5f, 2.5f));
            drop.Transform.LocalScale = template.Transform.LocalScale;
        }
    }

    void ToggleRainDropsVisibility(bool isVisible)
    {
        foreach (RainDrop drop in RainDrops)
            drop.OrNull()?.Renderer?.IsEnabled = isVisible;
    }

    IEnumerator AnimateRainDrops()
    {
        while (true)
        {
            RandomlyPlaceRainDrops();
            yield return s_BetweenJumps;
        }
    }

    /// <summary>Puts each sheet somewhere around the camera, but in the layer where the rain belongs.</summary>
    void RandomlyPlaceRainDrops()
    {
        if (CameraTransform is not { } camera)
            return;
        foreach (RainDrop drop in RainDrops)
        {
            if (!drop.Exists())
                continue;
            Vector3 offset = s_BoxSize * new Vector3(Chance.Range(-0.5f, 0.5f), Chance.Range(-0.5f, 0.5f), Chance.Range(-0.5f, 0.5f));
            drop.Transform.Position = camera.ToScenePoint(offset) with { Z = Transform.ToScenePoint(offset).Z };
        }
    }

    IEnumerator PlayThunderSoundEffects()
    {
        float length = AudioSet?.ElementByName("LongThunder1")?.AudioClip?.Length ?? 0;
        AudioSet?.Play("LongThunder1");
        yield return Wait.Seconds(length);
        AudioSet?.Play("LongThunder2");
    }
}

using System.Collections;
using Quillory;
using Quillory.Environment;
using Quillory.Environment.Weather;

namespace Tests.FlyingGame;

public sealed class WeatherTests : FlightStage
{
    static readonly Color s_Blue = new(0.2f, 0.4f, 1), s_Grey = new(0.4f, 0.4f, 0.5f), s_Flash = new(1, 1, 0.8f);

    readonly WeatherManager m_Weather;
    readonly RainWeatherElement m_Rain;
    readonly RainbowWeatherElement m_Rainbow;
    readonly SnowWeatherElement m_Snow;

    public WeatherTests()
    {
        Eye.Background = s_Blue;
        Eye.SceneObject.Add<SkyColorController>();
        m_Rain = Add<RainWeatherElement>(static rain => AddMesh(new("drops", rain)).Add<RainDrop>());
        m_Rainbow = Add<RainbowWeatherElement>(static rainbow =>
        {
            AddMesh(new("band", rainbow)).Add<RainbowBand>();
            rainbow.Add<Wrap>().UseZ = true;
        });
        m_Snow = Add<SnowWeatherElement>(static snow =>
        {
            snow.Add<ParticleSystem>().PlaysOnWake = false;
            snow.Add<ParticleRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        });
        Add<LightningWeatherElement>().Lightning = s_Flash;
        m_Weather = Contents.Add<WeatherManager>();
        WeatherColourManager colours = Contents.Add<WeatherColourManager>();
        (colours.SunnyColours, colours.RainyColours) = (new(s_Blue, Color.White, Color.White), new(s_Grey, s_Grey, s_Grey));
        Contents.Add<SunnyWeatherPattern>();
        Contents.Add<SunnyWithRainbowWeatherPattern>();
        Contents.Add<RainyWithLightningWeatherPattern>();
        Contents.Add<SnowyWeatherPattern>();
    }

    Camera Eye => Rig.Camera!;

    [Fact]
    public void Who_asks_for_much_at_once_gets_the_first()
    {
        for (int i = 0; i < 10; i++)
        {
            m_Weather.ChangeWeather(i % 2 == 0 ? WeatherPatternType.RainyWithLightning : WeatherPatternType.Snowy);
            Tick(5);
        }
        Assert.Equal((WeatherPatternType.RainyWithLightning, WeatherManagerState.Busy), (m_Weather.CurrentWeatherPattern, m_Weather.State));
        Assert.Equal((true, false), (m_Rain.IsActive, m_Snow.IsActive));
        Play(0.5f);
        Assert.Equal((WeatherManagerState.Ready, s_Grey), (m_Weather.State, Eye.Background));
        m_Weather.ChangeWeather(WeatherPatternType.Snowy);
        Tick(2);
        Assert.Equal((false, true, WeatherManagerState.Ready), (m_Rain.IsActive, m_Snow.IsActive, m_Weather.State));
    }

    [Fact]
    public void A_weather_that_is_missing_or_fails_leaves_room_for_the_next()
    {
        m_Weather.ChangeWeather(WeatherPatternType.RainyWithLightning);
        Play(1.5f);
        m_Weather.ChangeWeather(WeatherPatternType.Rainy);
        Assert.Contains("no weather pattern of the type Rainy", Assert.Single(TakeLog()));
        Assert.Equal((WeatherPatternType.RainyWithLightning, true), (m_Weather.CurrentWeatherPattern, m_Rain.IsActive));

        WeatherManager broken = new SceneObject("broken", Contents).Add<WeatherManager>();
        broken.SceneObject.Add<BrokenPattern>();
        broken.SceneObject.Add<SnowyWeatherPattern>();
        broken.ChangeWeather(WeatherPatternType.Sunny);
        Tick(2);
        Assert.Contains("no sun today", Assert.Single(TakeLog()));
        broken.ChangeWeather(WeatherPatternType.Snowy);
        Assert.Equal(WeatherPatternType.Snowy, broken.CurrentWeatherPattern);
    }

    [Fact]
    public void A_rainbow_rises_before_the_camera_and_stays_until_nobody_sees_it()
    {
        m_Weather.ChangeWeather(WeatherPatternType.SunnyWithRainbow);
        Play(10);
        Assert.Equal((WeatherPatternType.SunnyWithRainbow, m_Rainbow.OnAlpha), (m_Weather.CurrentWeatherPattern, m_Rainbow.Alpha));
        Assert.Equal(Rig.Transform.Position.X, m_Rainbow.Transform.Position.X, 0.01f);
        Player.Move(new(45, 6, 0));
        Until("it is over", () => m_Weather.CurrentWeatherPattern == WeatherPatternType.Sunny);
        Play(2);
        Assert.Equal(m_Rainbow.OffAlpha, m_Rainbow.Alpha);
    }

    [Fact]
    public void Snow_that_comes_back_while_it_fades_is_seen()
    {
        ParticleRenderer flakes = m_Snow.FindBelow<ParticleRenderer>()!;
        m_Snow.Play();
        Play(2);
        m_Snow.Stop();
        Play(0.5f);
        Assert.InRange(flakes.Material!.Color.A, 0.1f, 0.9f);
        m_Snow.Play();
        Play(2);
        Assert.Equal((true, 1), (flakes.FindBelow<ParticleSystem>()!.IsPlaying, flakes.Material.Color.A));
        m_Snow.Stop();
        Play(1.1f);
        Assert.True(flakes.FindBelow<ParticleSystem>()!.IsStopped);
    }

    [Fact]
    public void Lightning_comes_seldom_and_goes_back_to_the_sky()
    {
        m_Weather.ChangeWeather(WeatherPatternType.RainyWithLightning);
        List<float> flashes = [];
        for (float seconds = 0; seconds < 60; seconds += Clock.Delta)
        {
            Color before = Eye.Background;
            Tick();
            if (Eye.Background == s_Flash && before != s_Flash)
                flashes.Add(seconds);
        }
        // The sky takes a second to grow dark.
        Assert.InRange(flashes[0], 10, 18.2f);
        Assert.All(flashes.Zip(flashes.Skip(1), static (first, second) => second - first), static pause => Assert.InRange(pause, 3.9f, 12.2f));
        Until("the sky is dark again", () => Eye.Background == s_Grey, limit: 1);
        m_Weather.ChangeWeather(WeatherPatternType.Sunny);
        Play(20);
        Assert.Equal(s_Blue, Eye.Background);
    }

    [Fact]
    public void Rain_that_goes_on_takes_no_memory()
    {
        m_Rain.Play();
        Play(4);
        AssertCostsNoMemory(() => Tick(30));
        Assert.All(m_Rain.RainDrops, drop => Assert.InRange(drop.Transform.Position.X - Rig.Transform.Position.X, -4, 4));
    }

    /// <summary>It wakes when all that belongs to it is there.</summary>
    T Add<T>(Action<SceneObject>? fill = null) where T : Component, new()
    {
        SceneObject made = new(typeof(T).Name, Contents) { IsActive = false };
        fill?.Invoke(made);
        T element = made.Add<T>();
        made.IsActive = true;
        return element;
    }

    static SceneObject AddMesh(SceneObject on)
    {
        on.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        on.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor);
        return on;
    }

    sealed class BrokenPattern : Component, IWeatherPattern
    {
        public WeatherPatternType Type => WeatherPatternType.Sunny;

        public IEnumerator ChangeWeather(WeatherManager? weatherManager)
        {
            yield return null;
            throw new InvalidOperationException("no sun today");
        }
    }
}

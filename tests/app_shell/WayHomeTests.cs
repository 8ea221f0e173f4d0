using DezoNavigation;
using PaperTheatre;
using Quillory.Environment.Weather;

namespace Tests.AppShell;

/// <summary>What is heard when a child leaves a place: the button answers to its end, while all that belongs to the place fades.</summary>
public abstract class WaysHome(Edition edition) : PackedGame(edition)
{
    const string Answer = "home-go";

    /// <summary>Between two frames. What drops faster breaks off.</summary>
    const float FastestFade = 0.25f;

    /// <param name="way">The title's name, and what is touched there.</param>
    protected void AssertFades(bool byKey, string[] way)
    {
        Follow(way);
        SceneController place = Current!;
        place.FindBelow<WeatherManager>()?.ChangeWeather(WeatherPatternType.Rainy);
        // Until the music has come in.
        Tick(360);
        if (!byKey)
        {
            Tap("Touch");
            Tick(20);
        }
        Dictionary<SoundSource, float> loops = Hear(static source => source.Loops);
        Assert.Contains(loops.Values, static loudness => loudness > 0.9f);

        if (byKey)
            Input.Post(new KeyInput(KeyCode.Escape, true));
        else
            Tap("Touch");
        int answered = 0;
        for (int frame = 0; frame < 240; frame++)
        {
            Tick();
            answered += Hear(static source => source.Clip!.Name.StartsWith(Answer, StringComparison.Ordinal)).ContainsValue(1) ? 1 : 0;
            Dictionary<SoundSource, float> now = Hear(static source => source.Loops);
            foreach ((SoundSource loop, float loudness) in loops)
                Assert.True(loudness - now.GetValueOrDefault(loop) < FastestFade, $"{loop.Name} broke off after {frame} frames.");
            loops = now;
        }
        Assert.False(place.Exists());
        Assert.Equal(byKey ? 0 : Assets.Load<SoundClip>($"content/sounds/{Answer}-1.ogg")!.Length, answered / 60f, 0.1f);
    }

    /// <summary>How loud they are that play.</summary>
    Dictionary<SoundSource, float> Hear(Func<SoundSource, bool> isMeant) => Scene.FindAllAnywhere<SoundSource>().Where(source => source.IsPlaying && isMeant(source))
        .ToDictionary(static source => source, source => source.Volume * Session.Sound.ShareOf(source));
}

public sealed class WayHomeTests() : WaysHome(Edition.Theatre)
{
    [Theory]
    [InlineData("meadow")]
    [InlineData("friends")]
    [InlineData("painting")]
    [InlineData("sky")]
    [InlineData("sky", "menu-spring")]
    [InlineData("sky", "menu-winter")]
    public void The_button_is_heard_to_its_end(params string[] way) => AssertFades(byKey: false, way);

    [Theory]
    [InlineData("meadow")]
    [InlineData("friends")]
    [InlineData("friends", "cabin-drop")]
    [InlineData("painting")]
    [InlineData("sky")]
    [InlineData("sky", "menu-spring")]
    [InlineData("sky", "menu-winter")]
    public void By_the_back_key_nothing_breaks_off(params string[] way) => AssertFades(byKey: true, way);
}

public sealed class MeadowWayHomeTests() : WaysHome(Edition.Meadow)
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_is_the_same_where_the_meadow_is_all_there_is(bool byKey) => AssertFades(byKey, ["meadow"]);
}

using Quillory.Actions;
using Quillory.Environment.Weather;

namespace Tests.FlyingGame;

public sealed class SnowstormTests : PackedSeason
{
    /// <summary>A flake in parts of the screen, from its lower left corner.</summary>
    /// <param name="Size">1 once it has grown.</param>
    readonly record struct Seen(Vector2 Place, Vector2 Reach, float Size)
    {
        public bool IsInPicture => Place.X > -Reach.X && Place.X < 1 + Reach.X && Place.Y > -Reach.Y && Place.Y < 1 + Reach.Y;
    }

    /// <summary>A whole lap each way, past the end of the land. No flake ever changes its place while somebody looks.</summary>
    [Theory]
    [InlineData(1280, 800)]
    [InlineData(3840, 1080)]
    public void It_snows_in_flight_as_thickly_as_at_rest(int width, int height)
    {
        const int Strips = 4;
        DeviceProfile.Current.Screen.Resize(width, height);
        Open("menu-winter");
        UntilOut();
        // Nobody is to be caught on the way.
        foreach (ActionLoader action in Season.FindAllBelow<ActionLoader>())
            action.SceneObject.IsActive = false;
        Season.FindBelow<WeatherManager>()!.ChangeWeather(WeatherPatternType.Snowy);
        ParticleSystem[] layers = Season.FindBelow<SnowWeatherElement>()!.FindAllBelow<ParticleSystem>();
        Tick(900);
        Dictionary<(float, float), Seen> before = Look();
        float strip = before.Values.Count(static flake => flake.IsInPicture) / (float)Strips;
        Assert.True(strip > 30, $"{strip} flakes on a quarter of the picture are no storm.");

        foreach (float finger in (float[])[0.95f, 0.05f])
        {
            Point(FingerPhase.Began, new Vector2(finger, 0.8f) * new Vector2(width, height));
            int laps = 0;
            for (int frame = 0; frame < 1000; frame++)
            {
                float camera = Eye.Transform.Position.X;
                Tick();
                laps += MathF.Abs(Eye.Transform.Position.X - camera) > Quillory.Game.WidthInMeters / 2 ? 1 : 0;
                Dictionary<(float, float), Seen> now = Look();
                foreach (((float, float) flake, Seen seen) in now)
                {
                    if (before.Remove(flake, out Seen last))
                        Assert.True(Vector2.Distance(seen.Place, last.Place) < 0.05f || (!seen.IsInPicture && !last.IsInPicture), $"A flake jumped from {last.Place} to {seen.Place}.");
                    else
                        Assert.True(seen.Size < 0.3f || !seen.IsInPicture, $"A flake appeared at {seen.Place}.");
                }
                Assert.DoesNotContain(before.Values, static gone => gone is { IsInPicture: true, Size: > 0.3f });
                before = now;
                if (frame % 60 != 0)
                    continue;
                for (int part = 0; part < Strips; part++)
                    Assert.InRange(now.Values.Count(flake => flake.IsInPicture && (int)MathF.Floor(flake.Place.X * Strips) == part), strip * 0.5f, strip * 1.6f);
            }
            Assert.Equal(1, laps);
            Point(FingerPhase.Ended, new Vector2(finger, 0.8f) * new Vector2(width, height));
        }
        AssertCostsNoMemory(() => Tick(10));

        Dictionary<(float, float), Seen> Look()
        {
            Dictionary<(float, float), Seen> all = [];
            foreach (ParticleSystem layer in layers)
            {
                Vector3 middle = layer.Transform.Position;
                Vector2 unit = (Eye.SceneToViewport(middle + new Vector3(1, 1, 0)) - Eye.SceneToViewport(middle)).AsVector2();
                foreach (ref readonly Particle flake in layer.Living)
                    all.Add((flake.Nature, flake.Spin), new(Eye.SceneToViewport(flake.Position).AsVector2(), unit * flake.Size / 2, layer.SizeOf(flake) / flake.Size));
            }
            return all;
        }
    }
}

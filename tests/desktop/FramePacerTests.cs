using System.Globalization;
using Desktop;

namespace Tests.Desktop;

public sealed class FramePacerTests
{
    /// <summary>
    /// Plays a minute on a screen whose pictures come with some jitter. Returns the steps a second and the different numbers
    /// of pictures for which one step was shown, once the pace was found.
    /// </summary>
    static (double StepsPerSecond, string Shown) Play(double refreshRate, double stepsPerSecond = 60, double? claimedRate = null, bool waitsForScreen = true)
    {
        FramePacer pacer = new() { RefreshRate = claimedRate ?? refreshRate };
        Random jitter = new(1);
        SortedSet<int> shown = [];
        int steps = 0, pictures = 0, since = 0;
        double now = 0;
        for (; now < 60; pictures++)
        {
            now = waitsForScreen ? (pictures + jitter.NextDouble() * 0.4) / refreshRate : now + 0.0005;
            now += pacer.SecondsToWait(now);
            int due = pacer.Advance(now, stepsPerSecond);
            steps += due;
            if (due > 0 && pictures > 200)
                shown.Add(due > 1 ? -due : since);
            since = due > 0 ? 1 : since + 1;
        }
        return (steps / now, string.Join(' ', shown.Select(static steps => steps.ToString(CultureInfo.InvariantCulture))));
    }

    [Theory]
    [InlineData(60, 60, "1")]
    [InlineData(59.94, 60, "1")]
    [InlineData(120, 60, "2")]
    [InlineData(144, 60, "2 3")]
    [InlineData(165, 60, "2 3")]
    [InlineData(240, 60, "4")]
    [InlineData(60, 30, "2")]
    [InlineData(30, 60, "-2")]
    [InlineData(50, 60, "-2 1")]
    public void Each_step_is_shown_as_evenly_as_the_screen_can(double refreshRate, double stepsPerSecond, string shown)
    {
        (double pace, string really) = Play(refreshRate, stepsPerSecond);
        Assert.Equal(shown, really);
        Assert.InRange(pace / stepsPerSecond, 0.998, 1.002);
    }

    [Theory]
    [InlineData(60, 60, false)]
    [InlineData(144, 144, false)]
    [InlineData(50, 60, true)]
    [InlineData(144, 60, true)]
    public void A_screen_that_lies_or_does_not_wait_changes_the_pace_by_a_hundredth_at_most(double refreshRate, double claimedRate, bool waitsForScreen) =>
        Assert.InRange(Play(refreshRate, 60, claimedRate, waitsForScreen).StepsPerSecond, 59.3, 60.7);

    [Fact]
    public void After_a_hitch_two_steps_are_made_up_and_after_a_pause_none()
    {
        FramePacer pacer = new() { RefreshRate = 60 };
        Assert.Equal([1, 1, 3, 1], ((double[])[0, 1 / 60.0, 5, 5 + 1 / 60.0]).Select(now => pacer.Advance(now, 60)));
        pacer.Reset();
        Assert.Equal([1, 1], ((double[])[90, 90 + 1 / 60.0]).Select(now => pacer.Advance(now, 60)));
    }

    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    [InlineData(30)]
    public void A_machine_that_draws_slowly_plays_at_full_speed_and_is_found_out(double picturesPerSecond)
    {
        FramePacer pacer = new() { RefreshRate = 60 };
        Random load = new(1);
        double now = 0;
        int steps = 0;
        for (; now < 60; now += (0.5 + load.NextDouble()) / picturesPerSecond)
            steps += pacer.Advance(now, 60);
        Assert.InRange(steps / now, 58, 60.5);
        Assert.True(pacer.IsBehind);
    }

    [Fact]
    public void Hitches_do_not_make_a_machine_slow()
    {
        FramePacer pacer = new() { RefreshRate = 60 };
        double now = 0;
        for (int picture = 0; picture < 3000; picture++)
        {
            pacer.Advance(now, 60);
            Assert.False(pacer.IsBehind);
            now += picture % 60 == 0 ? 0.8 : 1 / 60.0;
        }
    }
}

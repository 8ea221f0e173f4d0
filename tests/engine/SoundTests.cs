/*
 * Checks playback by listening to what the mixer puts out. m_Sound records the session's output
 * from the constructor on, and Tick moves the game and the recording on by a sixtieth of a second,
 * so a position in the recording can be worked out from the number of ticks. Source and Tone make
 * the sounds, and SharpestBend finds clicks in the result. Several tests wait some ticks after a
 * change before they measure, because changes of loudness fade in and out.
 */
using System.Runtime.CompilerServices;

namespace Tests.Engine;

/// <summary>What is heard, and what the game is told of it, by the game's clock.</summary>
public sealed class SoundTests : TestSession
{
    /// <summary>
    /// One tick is 44100 / 60 = 735 samples per channel. Samples holds both channels in turn, so a
    /// tick takes 2 * Frame there and Frame in Left.
    /// </summary>
    const int Rate = 44100, Frame = Rate / 60;

    readonly SoundRecording m_Sound;

    public SoundTests() => m_Sound = new SoundRecording(Session);

    static SoundSource Source(SoundClip clip, bool loop = false)
    {
        SoundSource source = new SceneObject(clip.Name).Add<SoundSource>();
        (source.Clip, source.Loops) = (clip, loop);
        return source;
    }

    /// <summary>
    /// The sine begins at zero, so the start of a tone is no jump in itself.
    /// </summary>
    static SoundClip Tone(double hertz, double seconds, float level = 0.5f, string name = "tone") => SoundClip.FromSamples(name,
        [.. Enumerable.Range(0, (int)(seconds * Rate)).Select(i => level * (float)Math.Sin(Math.Tau * hertz * i / Rate))]);

    /// <summary>The sharpest bend in a curve. A click is a bend that the tone itself can't have.</summary>
    static double SharpestBend(float[] samples) =>
        Enumerable.Range(1, samples.Length - 2).Max(i => Math.Abs(samples[i - 1] - 2.0 * samples[i] + samples[i + 1]));

    /// <summary>
    /// The sharpest bend a sine can have between neighbouring samples: its level times the square
    /// of the angle it moves per sample. For 440 Hz at 0.5 that is 0.5 * 0.0627 squared, about
    /// 0.002.
    /// </summary>
    static double BendOf(double hertz, double level = 0.5) => level * Math.Pow(Math.Tau * hertz / Rate, 2);

    [Fact]
    public void A_sound_is_heard_to_its_end_by_the_games_clock()
    {
        SoundClip clip = Tone(440, 0.5);
        SoundSource source = Source(clip);
        Tick(6);
        source.Play();
        // Set after Play but before any tick, so it must hold from the first sample, without a
        // fade from full volume.
        source.Volume = 0.5f;
        // Half a second is 30 ticks: after 29 it still plays, and the next one ends it and sets
        // its time back to 0.
        Tick(29);
        Assert.True(source.IsPlaying);
        Assert.Equal(29 / 60f, source.Time, 5);
        Tick();
        Assert.False(source.IsPlaying);
        Assert.Equal(0, source.Time);
        Tick(5);

        Assert.Equal(new HeardSound("tone", 0.1, 0.5f, 1), Assert.Single(m_Sound.Heard));
        float[] heard = m_Sound.Left;
        for (int i = 0; i < heard.Length; i++)
        {
            // The sound began after 6 ticks, which is sample 4410. Before it and after its end the
            // recording must be silent.
            int at = i - 6 * Frame;
            double expected = at < 0 || at >= clip.FrameCount ? 0 : 0.25 * Math.Sin(Math.Tau * 440 * at / Rate);
            Assert.Equal(expected, heard[i], 1e-4);
        }
    }

    [Fact]
    public void A_group_is_as_loud_as_it_is_set_whoever_plays_in_it()
    {
        SceneObject room = new("room");
        SoundGroup group = room.Add<SoundGroup>();
        SoundSource guest = Source(Tone(440, 5)), resident = Source(Tone(440, 5));
        float Level()
        {
            // Waits 0.2 s but measures only the last 0.1 s, by which time the change of volume has
            // faded in.
            Tick(12);
            return m_Sound.Level(m_Sound.Seconds - 0.1, m_Sound.Seconds);
        }
        resident.Transform.Parent = guest.Transform.Parent = room.Transform;
        guest.Play();
        float full = Level();
        Assert.True(full > 0.1f);
        group.Volume = 0.5f;
        Assert.Equal(full / 2, Level(), 0.001f);
        group.Volume = 0;
        // Starts while the group is silent, so the group's volume must hold for newcomers too, not
        // only for those playing when it was set.
        resident.Play();
        Assert.Equal(0, Level(), 0.001f);
        // Nothing of it stays with whoever leaves.
        guest.Transform.Parent = null;
        Assert.Equal(full, Level(), 0.001f);
        guest.Stop();
        // A group that is off no longer counts, so the resident, still in it, is heard at full
        // level.
        group.IsEnabled = false;
        Assert.Equal(full, Level(), 0.001f);
    }

    [Fact]
    public void Pausing_seeking_and_starting_over_move_the_time_and_never_click()
    {
        SoundSource source = Source(Tone(200, 2));
        source.Time = 0.5f;
        source.Play();
        Tick(30);
        // Started at 0.5 and played for 30 ticks, which makes 1.
        Assert.Equal(1, source.Time, 4);
        source.Pause();
        Tick(10);
        Assert.False(source.IsPlaying);
        Assert.Equal(1, source.Time, 4);
        source.Play();
        Tick(6);
        Assert.Equal(1.1f, source.Time, 4);
        // At 200 Hz this is 140.26 waves in, near a peak, while the tone is near zero where it
        // leaves off. A plain jump would be heard as a click.
        source.Time = 0.7013f;
        Tick(6);
        Assert.Equal(0.8013f, source.Time, 4);

        SoundListener.IsPaused = true;
        Tick(6);
        // Pausing the listener holds the time of the source, but unlike Pause it leaves IsPlaying
        // true.
        Assert.True(source.IsPlaying);
        Assert.Equal(0, m_Sound.Level(m_Sound.Seconds - 0.05, m_Sound.Seconds));
        SoundListener.IsPaused = false;
        Tick(6);
        Assert.Equal(0.9013f, source.Time, 4);

        // Play on a source that is playing starts over from 0, while after Pause it went on from
        // where it was.
        source.Play();
        Tick(6);
        Assert.Equal(0.1f, source.Time, 4);
        source.Stop();
        Tick(6);
        Assert.Equal(0, source.Time);
        // The first start and the starting over count; going on after a pause and seeking don't.
        Assert.Equal(2, m_Sound.Heard.Count);
        // Where the tone begins, it bends by 0.014 of itself; a hard cut would by up to 0.5.
        Assert.InRange(SharpestBend(m_Sound.Left), 0, 0.015);
    }

    [Fact]
    public void A_loop_goes_on_to_the_sample_at_any_pitch()
    {
        // The loop holds whole waves; before it lies a beginning that is heard once, behind it an end that never is.
        float[] samples = [.. Enumerable.Range(0, 5000).Select(i => i >= 4000 ? 1 : 0.5f * MathF.Sin(MathF.Tau * i / 100))];
        SoundClip clip = SoundClip.FromSamples("loop", samples);
        // The loop is 3000 samples long, 30 whole waves, and the beginning holds 10. That is why i
        // % 100 gives the right sample however often it has gone round. The constant 1 from 4000
        // on would show at once if the end were heard.
        clip.SetLoop(1000, 4000);
        SoundSource source = Source(clip, loop: true);
        source.Play();
        Tick(30);
        float[] heard = m_Sound.Left;
        for (int i = 0; i < heard.Length; i++)
            Assert.Equal(samples[i % 100], heard[i], 1e-4);

        source.Pitch = 1.37f;
        Tick(60);
        // A wave of 100 samples is 441 Hz, and the pitch raises it to about 604. The bend may be a
        // tenth more than that tone's own.
        Assert.InRange(SharpestBend(m_Sound.Left), 0, 1.1 * BendOf(441 * 1.37));

        // Without the loop it plays on into its end.
        source.Loops = false;
        // At most 4000 samples are left from the start of the loop to the end of the clip, about
        // 0.07 s at this pitch.
        Until("the rest has played", () => !source.IsPlaying, limit: 0.2f);
    }

    [Fact]
    public void Pitch_and_volume_can_change_every_frame_without_a_click()
    {
        SoundSource source = Source(Tone(500, 1), loop: true);
        source.Play();
        for (int i = 0; i < 240; i++)
        {
            // For 120 ticks the pitch glides between 0.5 and 1.5, then it jumps between 0.5 and 2
            // every 30 ticks. The volume sinks to 0 over 180 ticks and then switches between 0 and
            // 1 every 10.
            source.Pitch = i < 120 ? 1 + 0.5f * MathF.Sin(i * 0.1f) : i / 30 % 2 == 0 ? 0.5f : 2;
            source.Volume = i < 180 ? 1 - i / 180f : i % 20 < 10 ? 0 : 1;
            Tick();
        }
        // The highest tone is 500 Hz at pitch 2, so the limit is the bend of 1000 Hz with a fifth
        // to spare.
        Assert.InRange(SharpestBend(m_Sound.Left), 0, 1.2 * BendOf(1000));
        // Silence would pass the check for clicks as well, so this makes sure that something was
        // still playing.
        Assert.InRange(m_Sound.Level(3.2, 4), 0.05, 0.5);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.3f, 0.3f)]
    [InlineData(7, 1)]
    [InlineData(float.NaN, 0)]
    public void Volumes_stay_between_silence_and_full(float set, float expected)
    {
        SoundSource source = Source(Tone(440, 1));
        source.Volume = set;
        SoundListener.Volume = set;
        source.Play();
        Tick(12);
        Assert.Equal(expected, source.Volume);
        Assert.Equal(expected, SoundListener.Volume);
        // The volumes of source and listener multiply, so 0.3 gives 0.5 * 0.3 * 0.3 = 0.045.
        Assert.Equal(0.5 * expected * expected, m_Sound.Left.Max(), 0.001);
    }

    [Fact]
    public void Only_a_source_that_is_on_plays()
    {
        SoundSource source = Source(Tone(440, 1));
        source.PlaysOnWake = true;
        source.SceneObject.IsActive = false;
        source.Play();
        Assert.False(source.IsPlaying);
        // PlaysOnWake works whenever the source comes on again, through its object here and
        // through IsEnabled below. The Play while it was off did nothing and isn't made up for.
        source.SceneObject.IsActive = true;
        Assert.True(source.IsPlaying);
        Tick();
        source.IsEnabled = false;
        Assert.False(source.IsPlaying);
        source.IsEnabled = true;
        Assert.True(source.IsPlaying);
        Tick();
        // The clip goes while it is playing; the source notices by the next tick. Playing without
        // a clip does nothing.
        source.Clip!.DestroyNow();
        Tick();
        Assert.False(source.IsPlaying);
        source.Clip = null;
        source.Play();
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_copy_has_the_settings_and_is_silent()
    {
        SoundSource source = Source(Tone(440, 1), loop: true);
        (source.Volume, source.Pitch) = (0.4f, 1.2f);
        source.Play();
        Tick(3);
        SoundSource copy = source.SceneObject.Copy().Find<SoundSource>()!;
        Assert.Equal((source.Clip, true, 0.4f, 1.2f), (copy.Clip, copy.Loops, copy.Volume, copy.Pitch));
        // Settings and clip are taken over, but where the source is in its playing isn't: the copy
        // begins silent at 0.
        Assert.Equal((false, 0f), (copy.IsPlaying, copy.Time));
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void Distance_counts_only_for_those_that_ask_for_it()
    {
        new SceneObject("ear").Add<SoundListener>().Transform.Position = new Vector3(10, 0, 0);
        // A wave of 441 Hz takes 100 samples, so the last 735 contain its peak and Max gives the
        // true level.
        SoundSource source = Source(Tone(441, 1, level: 1), loop: true);
        source.Transform.Position = new Vector3(14, 0, 0);
        source.Play();
        Tick(12);
        Assert.Equal(1, m_Sound.Left[^Frame..].Max(), 0.03);
        source.SpatialBlend = 1;
        Tick(12);
        // Four times as far as where it begins to fade, and quite on the right.
        Assert.Equal(0, m_Sound.Left[^Frame..].Max(), 0.001);
        // Samples holds both channels and the left one is silent, so this is the right one: a
        // quarter at 4 units' distance.
        Assert.Equal(0.25, m_Sound.Samples[^(2 * Frame)..].Max(), 0.01);

        source.Transform.Position = new Vector3(float.NaN, 0, 0);
        Tick(12);
        Assert.Equal(0.25, m_Sound.Samples[^(2 * Frame)..].Max(), 0.01);
        // The position that is no number leaves the sound as it was and is reported once, not on
        // each of the 12 ticks.
        Assert.Single(TakeLog());
        source.SpatialBlend = 0;
        Tick(12);
        Assert.Equal(1, m_Sound.Left[^Frame..].Max(), 0.03);
    }

    [Fact]
    public void In_a_crowd_of_sounds_the_music_stays_and_nothing_distorts()
    {
        SoundSource music = Source(Tone(110, 1, 0.4f, "music"), loop: true);
        music.Play();
        SoundClip drop = Tone(880, 0.4, 0.5f, "drop");
        SoundSource[] drops = [.. Enumerable.Range(0, 200).Select(_ => Source(drop))];
        foreach (SoundSource source in drops)
        {
            source.Play();
            // The first 101 drops start one tick before the other 99, which makes them the older
            // ones if some have to give way.
            if (source == drops[100])
                Tick();
        }
        Tick(20);
        Assert.All(drops[101..], source => Assert.True(source.IsPlaying));
        // The later drops run in step and would add up to nearly 50, so the output has to be held
        // below 1, yet it stays loud.
        Assert.InRange(m_Sound.Samples.Max(), 0.9, 1);
        // Now 24 ticks have passed since the last start, the full 0.4 s of a drop.
        Tick(4);
        Assert.DoesNotContain(drops, source => source.IsPlaying);
        Tick(60);
        // The music is back at its own level: it was neither pushed out nor left quieter by the
        // crowd.
        Assert.Equal(0.4, m_Sound.Left[^(2 * Frame)..].Max(), 0.01);
    }

    [Fact]
    public void What_has_sounded_leaves_nothing_behind()
    {
        WeakReference samples = PlayOnce();
        // Gives the mixer time to let go of the samples before the collection.
        Tick(200);
        GC.Collect();
        Assert.False(samples.IsAlive);

        // Kept out of line so that no local of it lives on in the test and holds the samples. Only
        // the weak reference comes back.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference PlayOnce()
        {
            SoundSource source = Source(Tone(440, 0.1));
            source.Play();
            Tick(12);
            Assert.False(source.IsPlaying);
            source.SceneObject.DestroyNow();
            return new(source.Clip!.Samples);
        }
    }

    [Fact]
    public void Playing_allocates_nothing()
    {
        // The recording stores what it hears and would need memory itself. A mixer that fills the
        // same array again and again takes its place.
        m_Sound.Dispose();
        Mixer mixer = Session.Sound.MakeMixer(waitsForSamples: true);
        float[] part = new float[2 * Frame];
        for (int i = 0; i < 64; i++)
        {
            // Half of them loop and the others are over within 6 ticks, so sounds that last and
            // sounds that end are both covered.
            SoundSource source = Source(Tone(440, 0.1), loop: i % 2 == 0);
            source.Pitch = 1 + i * 0.01f;
            source.SpatialBlend = 0.5f;
            source.Volume = 0.1f;
            source.Play();
        }
        void Play()
        {
            Tick();
            mixer.Render(part);
        }
        AssertCostsNoMemory(() =>
        {
            for (int i = 0; i < 50; i++)
                Play();
        });
    }

    public override void Dispose()
    {
        // Goes before the session it listens to. One test has disposed of it already, so a second
        // call must do no harm.
        m_Sound.Dispose();
        base.Dispose();
    }

    [Fact]
    public void What_is_cut_short_goes_out_softly()
    {
        SoundSource[] sources = [Source(Tone(440, 1)), Source(Tone(440, 1), loop: true)];
        // How much is left a moment after each has been stopped, and that it is silent soon.
        (double Soon, double Later)[] left = Array.ConvertAll(sources, source =>
        {
            source.Play();
            Tick(12);
            source.Stop();
            double at = m_Sound.Seconds;
            Tick(12);
            return ((double)m_Sound.Level(at + 0.04, at + 0.06), (double)m_Sound.Level(at + 0.11, at + 0.2));
        });
        // A sine with a peak of 0.5 has an effective level of 0.35. Half of that, 0.18, is left
        // around 0.05 s after the stop, and nothing from 0.11 s on.
        Assert.Equal([(0.18, 0), (0.18, 0)], left.Select(static level => (Math.Round(level.Soon, 2), Math.Round(level.Later, 2))));
    }

    [Fact]
    public void The_oldest_of_too_many_sounds_fades_out_and_loops_stay()
    {
        SoundListener.MostOneShots = 2;
        Source(Tone(100, 3, 0.1f), loop: true).Play();
        foreach (float level in (float[])[0.4f, 0.2f, 0.1f])
        {
            // A constant level instead of a tone: the mean of the recording is then the sum of the
            // steps that are playing.
            Source(SoundClip.FromSamples("step", [.. Enumerable.Repeat(level, 3 * Rate)])).Play();
            Tick(30);
        }
        // The tone swings around what the others come to.
        float[] heard = m_Sound.Left;
        // A tenth of a second holds 10 whole waves of the 100 Hz loop, which cancel out. So 0.4 is
        // the first alone, 0.6 the first two, and 0.3 the second and third after the oldest has
        // gone. The loop takes up none of the two places.
        Assert.Equal([0.4f, 0.6f, 0.3f], new[] { 0.25, 0.75, 1.25 }.Select(at => MathF.Round(heard.Skip((int)(at * Rate)).Take(Rate / 10).Average(), 3)));
        float[] fade = heard[Rate..(Rate + Rate / 10)];
        // Looks at the tenth of a second after the third start, in which the oldest goes from 0.4
        // to nothing; no two neighbours may lie further apart than 0.11.
        Assert.InRange(fade.Zip(fade.Skip(1)).Max(static pair => MathF.Abs(pair.First - pair.Second)), 0, 0.11f);
    }

    [Fact]
    public void Who_speaks_is_heard_to_the_end_and_the_newest_touch_is_answered()
    {
        SoundListener.MostOneShots = 2;
        // The third is too far away to be heard, and takes nobody's room.
        foreach ((float level, float volume, bool givesWay) in (ReadOnlySpan<(float, float, bool)>)
            [(0.4f, 1, false), (0.2f, 1, true), (0.3f, 0, true), (0.1f, 1, true), (0.05f, 1, false), (0.02f, 1, true)])
        {
            // Lasts 4 s, longer than the whole test, so a step that falls silent was pushed out
            // and didn't simply end.
            SoundSource source = Source(SoundClip.FromSamples("step", [.. Enumerable.Repeat(level, 4 * Rate)]));
            (source.Volume, source.GivesWay) = (volume, givesWay);
            source.Play();
            Tick(30);
        }
        float[] heard = m_Sound.Left;
        // The first two make 0.6, and the silent third changes nothing. The fourth pushes out 0.2,
        // as 0.4 doesn't give way: 0.5. The fifth doesn't give way and joins beyond the limit:
        // 0.55. The sixth pushes out 0.1, the only one left that gives way: 0.4 + 0.05 + 0.02 =
        // 0.47.
        Assert.Equal([0.4f, 0.6f, 0.6f, 0.5f, 0.55f, 0.47f], Enumerable.Range(0, 6).Select(step => MathF.Round(heard[(int)((step * 0.5 + 0.25) * Rate)], 2)));
    }
}

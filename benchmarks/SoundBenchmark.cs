/*
 * Plays 64 looping sources in one session and measures three things in a fixed order: ticks before
 * a mixer exists, ticks after MakeMixer, and the mixer's Render alone.
 */
namespace Benchmarks;

/// <summary>What sound costs: the game's thread in every frame, and the device's thread for as long a piece of sound.</summary>
static class SoundBenchmark
{
    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        // So quiet that all 64 together reach 0.64 at most, within -1 to 1.
        float[] wave = [.. Enumerable.Range(0, 44100).Select(i => 0.01f * MathF.Sin(i * 0.05f))];
        SoundClip clip = SoundClip.FromSamples("wave", wave);
        for (int i = 0; i < 64; i++)
        {
            SoundSource source = new SceneObject().Add<SoundSource>();
            source.Clip = clip;
            source.Loops = true;
            // From 1.1 to 1.73, so that no two sources share a pitch.
            source.Pitch = 1.1f + i * 0.01f;
            source.Play();
        }
        Measure.Milliseconds("64 sounds with nobody listening, a frame", session.Tick);
        Mixer mixer = session.Sound.MakeMixer(waitsForSamples: true);
        Measure.Milliseconds("64 sounds with a device, a frame", session.Tick);
        float[] frame = new float[2 * SoundDesk.Rate / 60];
        Measure.Milliseconds("64 sounds at 64 pitches mixed, on the device's thread", () => mixer.Render(frame), rounds: 1000);
    }
}

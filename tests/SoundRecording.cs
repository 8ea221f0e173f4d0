namespace Tests;

/// <summary>One sound that began, with what it began with.</summary>
public sealed record HeardSound(string Clip, double At, float Volume, float Pitch);

/// <summary>
/// Listens to a session from now on, as a device would, but in step with the game's clock: which clips began when, and every
/// sample that would have reached the ear.
/// </summary>
public sealed class SoundRecording : IDisposable
{
    readonly SoundDesk m_Desk;
    readonly Mixer m_Mixer;
    readonly List<float> m_Samples = [];
    readonly List<HeardSound> m_Heard = [];

    public SoundRecording(Session session)
    {
        m_Desk = session.Sound;
        m_Mixer = m_Desk.MakeMixer(waitsForSamples: true);
        m_Desk.Began += Note;
        m_Desk.Advanced += Record;
    }

    /// <summary>All that began, in order; times are seconds of the recording.</summary>
    public IReadOnlyList<HeardSound> Heard => m_Heard;

    public double Seconds => m_Samples.Count / 2.0 / SoundDesk.Rate;

    /// <summary>All samples of the recording, left and right in turns.</summary>
    public float[] Samples => [.. m_Samples];

    public float[] Left => [.. m_Samples.Where((_, i) => i % 2 == 0)];

    /// <summary>The mean level over a time, from 0 to 1.</summary>
    public float Level(double from, double to)
    {
        float[] part = [.. m_Samples.Skip((int)(from * SoundDesk.Rate) * 2).Take((int)((to - from) * SoundDesk.Rate) * 2)];
        return MathF.Sqrt(part.Sum(sample => sample * sample) / Math.Max(part.Length, 1));
    }

    /// <summary>Writes a file that any player opens, for whoever wants to hear it himself.</summary>
    public void Save(string path)
    {
        using BinaryWriter file = new(File.Create(path));
        int length = m_Samples.Count * 4;
        file.Write("RIFF"u8);
        file.Write(36 + length);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)3);
        file.Write((short)2);
        file.Write(SoundDesk.Rate);
        file.Write(SoundDesk.Rate * 8);
        file.Write((short)8);
        file.Write((short)32);
        file.Write("data"u8);
        file.Write(length);
        m_Samples.ForEach(file.Write);
    }

    public void Dispose()
    {
        m_Desk.Began -= Note;
        m_Desk.Advanced -= Record;
    }

    void Note(SoundSource source) => m_Heard.Add(new(source.Clip!.Name, Seconds, source.Volume, source.Pitch));

    void Record(int frames)
    {
        float[] part = new float[frames * 2];
        m_Mixer.Render(part);
        m_Samples.AddRange(part);
    }
}

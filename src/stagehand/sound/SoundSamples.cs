namespace Stagehand;

/// <summary>
/// The samples of a clip. They are decoded in the background once somebody listens, and can be played while that goes
/// on: a long piece of music starts at once, and costs nothing more from its second round on. A run that nobody listens
/// to decodes nothing.
/// </summary>
sealed class SoundSamples
{
    readonly string m_Name;
    readonly Lock m_Gate = new();
    SoundFile? m_File;
    Task? m_Decoding;
    short[] m_Data = [];
    volatile int m_Ready;

    public SoundSamples(string name, SoundFile file)
    {
        m_Name = name;
        m_File = file;
        Channels = file.Channels;
    }

    public SoundSamples(string name, short[] data, int channels)
    {
        m_Name = name;
        m_Data = data;
        Channels = channels;
        m_Ready = data.Length / channels;
    }

    public int Channels { get; }

    /// <summary>How many frames can be read already.</summary>
    public int Ready => m_Ready;

    /// <summary>Begins to decode, unless that has been done. Returns at once.</summary>
    public Task Prepare()
    {
        lock (m_Gate)
            return m_Decoding ??= m_File is null ? Task.CompletedTask : Task.Run(Decode);
    }

    /// <summary>Gives the memory back. Voices that still play it fall silent.</summary>
    public void Release()
    {
        lock (m_Gate)
            (m_File, m_Data) = (null, []);
    }

    /// <summary>Copies one channel of the frames that a head passes over, from a place relative to its own.</summary>
    public void Read(in PlayHead head, int offset, int channel, Span<float> samples)
    {
        short[] data = m_Data;
        int ready = Math.Min(m_Ready, data.Length / Channels);
        int place = head.Frame + offset;
        while (samples.Length > 0)
        {
            int from = head.Locate(place, out int run);
            run = Math.Min(run, samples.Length);
            int known = from < 0 ? 0 : Math.Clamp(ready - from, 0, run);
            for (int i = 0, at = from * Channels + channel; i < known; i++, at += Channels)
                samples[i] = data[at] * (1f / 32768);
            samples[known..run].Clear();
            samples = samples[run..];
            place += run;
        }
    }

    void Decode()
    {
        SoundFile file;
        short[] data;
        lock (m_Gate)
        {
            if (m_File is null)
                return;
            file = m_File;
            m_File = null;
            m_Data = data = new short[file.FrameCount * Channels];
        }
        try
        {
            file.Decode(data, ready => m_Ready = ready);
        }
        catch (Exception reason)
        {
            Log.Warning($"The sound '{m_Name}' is damaged and stays silent from {m_Ready} frames on: {reason.Message.TrimEnd('.', '!')}.");
        }
        // The damaged rest counts as silence, so that whoever waits for it goes on.
        m_Ready = file.FrameCount;
    }
}

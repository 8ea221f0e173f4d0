using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>
/// Turns the orders on a board into sound: for a device, whenever that asks, on its own thread; or for whoever listens
/// in step with the game's clock. There can be several, and none knows of the others.
/// </summary>
sealed class Mixer
{
    readonly VoiceBoard m_Board;
    readonly bool m_WaitsForSamples;
    readonly Voice[] m_Voices = new Voice[VoiceBoard.Places];
    readonly float[] m_Window = Voice.MakeWindow();
    readonly Limiter m_Limiter = new();

    /// <summary>
    /// Makes a mixer that waits for samples or leaves them out: a device must never be kept waiting, and a recording that waits is the same
    /// each time.
    /// </summary>
    public Mixer(VoiceBoard board, bool waitsForSamples)
    {
        (m_Board, m_WaitsForSamples) = (board, waitsForSamples);
        for (int i = 0; i < m_Voices.Length; i++)
            m_Voices[i] = new Voice();
    }

    /// <summary>Fills the samples, left and right in turns, at <see cref="SoundDesk.Rate"/>.</summary>
    public void Render(Span<float> samples)
    {
        Span<Vector2> frames = MemoryMarshal.Cast<float, Vector2>(samples);
        frames.Clear();
        m_Board.Tell(m_Voices);
        foreach (Voice voice in m_Voices)
        {
            if (m_WaitsForSamples)
                voice.WaitForSamples();
            voice.Mix(frames, m_Window);
        }
        m_Limiter.Apply(frames);
    }
}

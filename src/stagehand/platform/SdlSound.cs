using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>
/// Lets the running session be heard. The system asks for sound on a thread of its own, whatever the game is doing at the
/// time, so that music goes on while a scene loads.
/// </summary>
public sealed unsafe class SdlSound : IDisposable
{
    const int PartFrames = 1024;

    readonly float[] m_Part = new float[PartFrames * 2];
    readonly ManualResetEventSlim m_Closed = new();
    readonly GCHandle m_Self;
    readonly SoundDesk m_Desk = Session.Current.Sound;
    SDL_AudioStream* m_Stream;
    Mixer? m_Mixer;
    volatile bool m_IsClosing;
    bool m_HasFailed;

    SdlSound() => m_Self = GCHandle.Alloc(this);

    /// <summary>Opens the sound device. Where there is none, one line in the log says so and the game plays on silently.</summary>
    public static SdlSound? Open()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return None();
        SdlSound sound = new();
        SDL_AudioSpec spec = new() { format = SDL_AUDIO_F32, channels = 2, freq = SoundDesk.Rate };
        bool isAlsa = SDL_GetCurrentAudioDriver() == "alsa";
        if (isAlsa)
            SetAlsaHandler(&IgnoreAlsa);
        sound.m_Stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fill, GCHandle.ToIntPtr(sound.m_Self));
        if (isAlsa)
            SetAlsaHandler(null);
        if (sound.m_Stream is null)
        {
            SdlSound? none = None();
            sound.Close();
            return none;
        }
        sound.m_Mixer = sound.m_Desk.MakeMixer(waitsForSamples: false);
        SDL_ResumeAudioStreamDevice(sound.m_Stream);
        return sound;
    }

    public void Dispose()
    {
        if (m_Stream is null)
            return;
        // Let what still sounds fade out, or the speakers click. A device that has stopped asking isn't waited for.
        m_Desk.Suspend();
        m_IsClosing = true;
        m_Closed.Wait(100);
        Close();
    }

    void Close()
    {
        if (m_Stream is not null)
            SDL_DestroyAudioStream(m_Stream);
        m_Stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        m_Self.Free();
        m_Closed.Dispose();
    }

    static SdlSound? None()
    {
        Log.Info($"No sound device: {SDL_GetError()}. The game plays on silently.");
        return null;
    }

    // Where there is no sound card, this library tells the whole story on the console, past every log. SDL reports it too.
    [DllImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    static extern int SetAlsaHandler(delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void> handler);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void IgnoreAlsa(nint file, int line, nint function, int error, nint format) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(nint self, SDL_AudioStream* stream, int missing, int total)
    {
        SdlSound sound = (SdlSound)GCHandle.FromIntPtr(self).Target!;
        if (sound.m_HasFailed)
            return;
        try
        {
            sound.Fill(stream, missing);
        }
        catch (Exception failure)
        {
            // Nothing may escape into the system's thread: that would end the program.
            sound.m_HasFailed = true;
            Log.Exception(failure);
        }
    }

    void Fill(SDL_AudioStream* stream, int missingBytes)
    {
        bool isLast = m_IsClosing;
        for (int missing = missingBytes / (2 * sizeof(float)); missing > 0; missing -= PartFrames)
        {
            Span<float> part = m_Part.AsSpan(0, Math.Min(missing, PartFrames) * 2);
            m_Mixer!.Render(part);
            fixed (float* samples = part)
                SDL_PutAudioStreamData(stream, (nint)samples, part.Length * sizeof(float));
        }
        if (isLast && missingBytes > 0)
            m_Closed.Set();
    }
}

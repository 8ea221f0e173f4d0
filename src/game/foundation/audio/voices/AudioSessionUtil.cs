using System.Collections;

namespace DezoAudio;

public enum AudioSessionRecordPermission { Unknown, Yes, No }

/// <summary>What the platform wants to know before a game makes or records sound. This one wants nothing.</summary>
public sealed class AudioSessionUtil : Component
{
    public static bool HasMicrophoneAccess => false;

    public static void ConfigureAudioSession() { }
    public static void ConfigureAudioSessionImmediately() { }
    public static void BeginMicrophoneRecording() { }
    public static void EndMicrophoneRecording() { }

    public static IEnumerator ConfigureAudioSessionAtEndOfFrame()
    {
        yield return null;
        yield return null;
    }
}

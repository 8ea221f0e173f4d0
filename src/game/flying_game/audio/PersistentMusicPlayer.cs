using DezoAudio;
using DezoCore.Resources;

namespace Quillory;

/// <summary>Music that goes on from scene to scene, until a season begins.</summary>
public sealed class PersistentMusicPlayer : Component
{
    /// <summary>The name of the player's template, for tools; the game knows it by its GUID.</summary>
    public const string InstanceResourcePath = "PersistentMusicPlayer";

    const string TemplateGuid = "4a31e10e068e7467497e9a8b6135f442";

    static readonly PerSession<PersistentMusicPlayer?> s_Instance = new();
    static readonly PerSession<bool> s_IsWebViewLoading = new();

    /// <summary>
    /// The only player, made on first use. None where its template can't be had, and once the game has begun to quit without one.
    /// </summary>
    public static PersistentMusicPlayer? Instance
    {
        get
        {
            if (IsPlaying && !IsQuitting && !s_Instance.Value.Exists())
                s_Instance.Value = Make();
            return s_Instance.Value.OrNull();
        }
    }

    /// <summary>Ends the music, if there is any; no player is made for that.</summary>
    public static void End() => s_Instance.Value.OrNull()?.SceneObject.Destroy();

    public static bool IsPlaying => Session.IsRunning;
    public static bool IsQuitting => IsPlaying && Session.Current.IsQuitting;
    public static bool IsWebViewLoading { get => s_IsWebViewLoading.Value; set => s_IsWebViewLoading.Value = value; }

    /// <summary>The voice that plays the music; none until <see cref="StartMusic"/>.</summary>
    public AudioPlayer? MusicPlayer { get => field.OrNull(); private set; }

    public void StartMusic(SoundClip? clip)
    {
        if (MusicPlayer is null)
        {
            MusicPlayer = AudioManager.Instance?.Play(clip, Transform);
            MusicPlayer?.DontPool = true;
            MusicPlayer?.Source.Loops = true;
        }
        MusicPlayer?.Play();
    }

    protected override void Destroyed()
    {
        if (s_Instance.Value == this)
            s_Instance.Value = null;
    }

    static PersistentMusicPlayer? Make()
    {
        ResourceReferenceLoaderRequest request = ResourceReferenceLoader.Load<SceneObject>(new ResourceReference { Guid = TemplateGuid });
        if (!string.IsNullOrEmpty(request.error))
        {
            Log.Error($"Could not load PersistentMusicPlayer prefab: {request.error}");
            return null;
        }
        SceneObject? made = (request.asset as SceneObject)?.Copy();
        if (made?.Find<PersistentMusicPlayer>() is not { } player)
        {
            Log.Error($"Missing component: {nameof(PersistentMusicPlayer)}");
            made?.Destroy();
            return null;
        }
        made.Name = nameof(PersistentMusicPlayer);
        made.KeepAcrossLoads();
        return player;
    }
}

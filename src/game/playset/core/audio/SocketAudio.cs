using DezoPlayset.Sockets;

namespace DezoPlayset.Audio;

/// <summary>What a socket sounds like when something comes, and when it goes.</summary>
public sealed partial class SocketAudio : SocketCompanion
{
    static readonly PerSession<bool> s_IsEnabled = new();

    /// <summary>Whether any socket may be heard. The playset's controller sets it.</summary>
    public static new bool IsEnabled { get => s_IsEnabled.Value; set => s_IsEnabled.Value = value; }

    [SceneData] public partial SceneObject? AttachAudio { get; set; }
    [SceneData] public partial SceneObject? DetachAudio { get; set; }

    /// <summary>The distance to the left or right of the origin up to which the sounds keep their full volume, in scene units.</summary>
    [SceneData] public float RolloffDistance { get; set; } = 5;
    [SceneData] public Vector2 RolloffOrigin { get; set; }

    public void PlayAudio(SceneObject? audio)
    {
        if (IsEnabled && Socket is { } socket)
            AudioUtil.PlayAudio(audio, AudioUtil.LoudnessAt(socket.Position.X, RolloffOrigin, RolloffDistance));
    }

    [ListensTo(nameof(Socket), nameof(Socket.OnDidAttach))]
    void OnAttach(Socket socket, ISocketable piece) => PlayAudio(AttachAudio);

    [ListensTo(nameof(Socket), nameof(Socket.OnDidDetach))]
    void OnDetach(Socket socket, ISocketable piece) => PlayAudio(DetachAudio);
}

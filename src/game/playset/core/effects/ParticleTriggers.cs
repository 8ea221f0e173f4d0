using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Effects;

/// <summary>Lets something that happens in the scene begin an effect, hold it or end it.</summary>
public abstract partial class ParticleTrigger : Component
{
    public enum TriggerType { None = 0, Play = 1, Pause = 2, Stop = 3 }

    [SceneData] public partial ParallaxParticles? ParallaxParticles { get; set; }

    private protected void Trigger(TriggerType type)
    {
        switch (type)
        {
            case TriggerType.Play:
                ParallaxParticles?.Play();
                break;
            case TriggerType.Pause:
                ParallaxParticles?.Pause();
                break;
            case TriggerType.Stop:
                ParallaxParticles?.Stop();
                break;
        }
    }
}

/// <summary>Triggers an effect when it is switched on or off.</summary>
public sealed partial class ParticlesOnEnable : ParticleTrigger
{
    [SceneData] public TriggerType TriggerOnEnable { get; set; }
    [SceneData] public TriggerType TriggerOnDisable { get; set; }

    /// <summary>Whether being switched on the next time triggers nothing.</summary>
    public bool Unarmed { get; set; }

    protected override void Enabled()
    {
        if (!Unarmed)
            Trigger(TriggerOnEnable);
        Unarmed = true;
    }

    protected override void Disabled()
    {
        Unarmed = false;
        Trigger(TriggerOnDisable);
    }
}

/// <summary>
/// Triggers an effect when a finger takes a thing, or whatever some sockets hold, and lets it go. Several that are held share the effect:
/// only when the last one is let go has it ended.
/// </summary>
public sealed partial class ParticlesOnGrab : ParticleTrigger
{
    [SceneData] public TriggerType TriggerOnGrab { get; set; }
    [SceneData] public TriggerType TriggerOnRelease { get; set; }
    [SceneData] public partial Grabbable? Grabbable { get; set; }
    [SceneData] public Socket?[] GrabbableSockets { get; set; } = [];

    public int GrabCount { get; private set; }

    protected override void Enabled()
    {
        foreach (Socket? held in GrabbableSockets)
        {
            if (held.OrNull() is not { } socket)
                continue;
            socket.OnDidAttach += OnAttachPiece;
            socket.OnDidDetach += OnDetachPiece;
            foreach (ISocketable piece in socket.GetContents())
                OnAttachPiece(socket, piece);
        }
    }

    protected override void Disabled()
    {
        foreach (Socket? held in GrabbableSockets)
        {
            if (held.OrNull() is not { } socket)
                continue;
            socket.OnDidAttach -= OnAttachPiece;
            socket.OnDidDetach -= OnDetachPiece;
            foreach (ISocketable piece in socket.GetContents())
                Forget(piece);
        }
        GrabCount = 0;
    }

    void OnAttachPiece(Socket socket, ISocketable piece)
    {
        Forget(piece);
        GrabbableUtil.AddGrabAction(piece, OnGrab);
        GrabbableUtil.AddReleaseAction(piece, OnRelease);
    }

    void OnDetachPiece(Socket socket, ISocketable piece)
    {
        Release();
        Forget(piece);
    }

    void Forget(ISocketable piece)
    {
        GrabbableUtil.RemoveGrabAction(piece, OnGrab);
        GrabbableUtil.RemoveReleaseAction(piece, OnRelease);
    }

    [ListensTo(nameof(Grabbable))]
    void OnGrab(Grabbable grabbable, Touch touch)
    {
        GrabCount++;
        Trigger(TriggerOnGrab);
        // The grab itself has taken the piece out of its socket, and nobody will tell when it is let go.
        if (grabbable != Grabbable && !IsInSocket(grabbable))
            Release();
    }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch) => Release();

    void Release()
    {
        if (--GrabCount > 0)
            return;
        Trigger(TriggerOnRelease);
        GrabCount = 0;
    }

    bool IsInSocket(Grabbable grabbable)
    {
        Socket? home = grabbable.Find<Socketable>()?.Socket;
        return home is not null && Array.IndexOf(GrabbableSockets, home) >= 0;
    }
}

/// <summary>Plays an effect when the piece to which it belongs has come down hard.</summary>
public sealed partial class ParticlesOnLanding : ParticleTrigger
{
    /// <summary>The speed from which on a landing is hard, in scene units a step.</summary>
    [SceneData] public float HardSpeed { get; set; }

    [FindAbove] partial PieceAudio? Piece { get; }

    [ListensTo(nameof(Piece))]
    void OnDidLand(float speed)
    {
        if (speed >= HardSpeed)
            Trigger(TriggerType.Play);
    }
}

/// <summary>Plays or stops an effect when something comes into the socket, or leaves it.</summary>
public sealed partial class ParticlesOnAttach : SocketCompanion
{
    public enum TriggerType { None = 0, Play = 1, Stop = 2 }

    [SceneData] public TriggerType OnAttach { get; set; }
    [SceneData] public TriggerType OnDetach { get; set; }
    [SceneData] public partial ParallaxParticles? ParallaxParticles { get; set; }

    [ListensTo(nameof(Socket), nameof(Socket.OnDidAttach))]
    void OnSocketed(Socket socket, ISocketable piece) => Trigger(OnAttach);

    [ListensTo(nameof(Socket), nameof(Socket.OnDidDetach))]
    void OnUnsocketed(Socket socket, ISocketable piece) => Trigger(OnDetach);

    void Trigger(TriggerType type)
    {
        if (type == TriggerType.Play)
            ParallaxParticles?.Play();
        else if (type == TriggerType.Stop)
            ParallaxParticles?.Stop();
    }
}

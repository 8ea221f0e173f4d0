using System.Collections;
using DezoPlayset.Audio;
using DezoPlayset.Bezier;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Rigs;

namespace DezoPlayset.Sockets;

/// <summary>
/// A row of sockets along a curve. Whoever comes to one of them is taken down the curve, faster where it is steep, and thrown out
/// at its end. A finger can take a rider off at any time.
/// </summary>
public sealed partial class SocketSlide : Component
{
    /// <summary>The least and the most steepness that counts: even where the curve is flat a ride goes on, and where it is steep nobody falls.</summary>
    const float LeastSteepness = 0.1f, MostSteepness = 1.5f;

    readonly Dictionary<ISocketable, Routine?> m_Rides = [];
    readonly List<Socket> m_SlideSockets = [], m_MovingSockets = [];

    /// <summary>The piece that changes from its slide socket to a moving one right now, which isn't the end of its ride.</summary>
    ISocketable? m_Boarding;

    /// <summary>What a second adds to the speed, in curves a second, for a steepness of 1.</summary>
    [SceneData] public float Acceleration { get; set; }

    /// <summary>The socket for whoever has reached the end. If it has a floor, they go on standing there.</summary>
    [SceneData] public partial Socket? LeftSlideSocket { get; set; }

    // The parts of their last speed with which riders go on, and how much more it can be by chance.

    [SceneData] public float FinishXVelocity { get; set; }
    [SceneData] public float FinishYVelocity { get; set; }
    [SceneData] public float RandomVelocityMultiplier { get; set; }

    [SceneData, Find] public partial BezierRenderer? SlidePath { get; set; }

    /// <summary>How much of the curve has sockets, from its start.</summary>
    [SceneData] public float SocketPathLength { get; set; } = 1;

    /// <summary>How many sockets the whole curve would have.</summary>
    [SceneData] public float Density { get; set; }

    [SceneData] public partial SceneObject? SlideEnterSound { get; set; }
    [SceneData] public partial SceneObject? SlideExitSound { get; set; }

    // Both have a socket and an anchor for the curve, and are switched off.

    [SceneData] public partial SceneObject? SlideSocketTemplate { get; set; }
    [SceneData] public partial SceneObject? MovingSocketTemplate { get; set; }

    [Find] public partial BezierDock? Dock { get; }

    /// <summary>The sockets on which somebody rides.</summary>
    public IReadOnlyList<Socket> MovingSockets => m_MovingSockets;

    public void PopulateSlideSockets(float density)
    {
        AddBezierSocket(0);
        for (int i = 1; i - 1 < density; i++)
            AddBezierSocket(Math.Clamp(i / density, 0, 1));
    }

    /// <summary>Adds a socket so far along the curve, but none at its end, nor beyond the part that has sockets.</summary>
    public void AddBezierSocket(float progress)
    {
        if (progress >= 1 || progress >= SocketPathLength || AddSocket(SlideSocketTemplate, "SlideSocket", progress) is not { } socket)
            return;
        m_SlideSockets.Add(socket);
        socket.OnDidAttach += Slide;
        socket.OnDidDetach += OnDidLeave;
    }

    /// <summary>Begins a ride where the socket is.</summary>
    public void Slide(Socket socket, ISocketable piece)
    {
        // Another listener may have moved it on already.
        if (!IsOn || !socket.Contains(piece))
            return;
        if (!m_Rides.TryAdd(piece, null))
            Log.Warning($"Socketable {MoveableUtil.GetTransform(piece)?.Name} is already sliding!", this);
        else
            m_Rides[piece] = StartRoutine(SlideSocketAsync(socket, piece));
    }

    /// <summary>Ends a ride, however that comes about, and takes the piece out of its socket.</summary>
    public void CancelAndDetach(Socket socket, ISocketable piece)
    {
        socket.OnDidDetach -= CancelAndDetach;
        socket.Detach(piece);
        Forget(piece);
        for (int i = m_MovingSockets.Count - 1; i >= 0; i--)
        {
            if (!m_MovingSockets[i].IsEmpty)
                continue;
            m_MovingSockets[i].SceneObject.Destroy();
            m_MovingSockets.RemoveAt(i);
        }
    }

    protected override void Start() => PopulateSlideSockets(Density);

    protected override void Enabled()
    {
        // Those whom the slide left halfway when it was switched off go on from there.
        foreach (Socket socket in m_MovingSockets)
        {
            foreach (ISocketable rider in socket.GetContents())
                m_Rides[rider] = StartRoutine(Ride(socket, rider));
        }
        foreach (Socket socket in m_SlideSockets)
        {
            foreach (ISocketable rider in socket.GetContents())
                Slide(socket, rider);
        }
    }

    protected override void Disabled()
    {
        StopAllRoutines();
        m_Rides.Clear();
    }

    IEnumerator SlideSocketAsync(Socket from, ISocketable piece)
    {
        AudioUtil.PlayAudio(SlideEnterSound);
        yield return null;
        yield return null;
        // Whoever is held waits until the finger has decided.
        while (GrabbableUtil.IsGrabbed(piece))
            yield return null;

        if (AddSocket(MovingSocketTemplate, "Moving Socket", ProgressOf(from)) is not { } socket)
        {
            Forget(piece);
            yield break;
        }
        socket.Find<SocketProximityPoint>()?.IsEnabled = false;
        m_MovingSockets.Add(socket);
        socket.OnDidDetach += CancelAndDetach;
        m_Boarding = piece;
        socket.Attach(piece);
        m_Boarding = null;
        yield return Ride(socket, piece);
    }

    IEnumerator Ride(Socket socket, ISocketable piece)
    {
        float progress = ProgressOf(socket), speed = 0;
        do
        {
            yield return null;
            Vector3 way = SlidePath?.TangentAt(progress) ?? default;
            float steepness = way.X == 0 ? MostSteepness : Math.Clamp(Math.Abs(way.Y / way.X), LeastSteepness, MostSteepness);
            progress += Clock.Delta * speed;
            speed += steepness * Acceleration * Clock.Delta;
            Place(socket, progress);
        }
        while (progress < 1 && socket.Contains(piece));
        if (socket.Contains(piece))
            Leave(socket, piece);
        else
            // Destroyed on the way, it left without a word.
            CancelAndDetach(socket, piece);
    }

    void Leave(Socket socket, ISocketable piece)
    {
        Vector2 velocity = MoveableUtil.GetMoveable(socket.FindAbove<BezierAnchor>())?.Velocity ?? default;
        AudioUtil.PlayAudio(SlideExitSound);
        if (LeftSlideSocket is { } next)
            next.Attach(piece);
        else
            DetacherUtil.Detach(socket, piece);
        if (FloorSegment.FindInstance(LeftSlideSocket) is { } floor)
            FloorableUtil.GetFloorable(piece)?.SnapToFloor(floor);
        MoveableUtil.GetMoveable(piece)?.Velocity = velocity * new Vector2(FinishXVelocity, FinishYVelocity) * (1 + Chance.Range(0, RandomVelocityMultiplier));
    }

    void OnDidLeave(Socket socket, ISocketable piece)
    {
        if (piece != m_Boarding)
            Forget(piece);
    }

    void Forget(ISocketable piece)
    {
        if (m_Rides.Remove(piece, out Routine? ride))
            ride?.Stop();
    }

    static float ProgressOf(Socket socket) => socket.FindAbove<BezierAnchor>()?.CurveProgress ?? 0;

    /// <summary>Puts a copy of a template on the curve, in front of those that are there, and returns its socket.</summary>
    Socket? AddSocket(SceneObject? template, string name, float progress)
    {
        if (template is null)
            return null;
        SceneObject made = template.Copy(SceneObject);
        made.Name = name;
        made.IsLeftOutOfCopies = true;
        made.IsActive = true;
        Socket? socket = made.FindBelow<Socket>();
        if (socket is null)
            return null;
        Place(socket, progress);
        // It hasn't gone there, but begins there.
        MoveableUtil.GetMoveable(socket.FindAbove<BezierAnchor>())?.Velocity = Vector2.Zero;
        return socket;
    }

    void Place(Socket socket, float progress)
    {
        if (socket.FindAbove<BezierAnchor>() is not { } anchor)
            return;
        (anchor.Dock, anchor.CurveProgress) = (Dock, progress);
        anchor.ApplyAnchor();
    }
}

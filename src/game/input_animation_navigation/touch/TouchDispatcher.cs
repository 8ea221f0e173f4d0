namespace DezoTouch;

/// <summary>
/// Where all touching comes in. Once a frame, before anything else in the game moves, it brings its touches up to date and
/// hands them to the observers: those that end before those that move, and new ones last. Fingers that belong to a canvas are
/// none of its own. Switched off, it cancels all its touches.
/// </summary>
[FrameOrder(-1000)]
public sealed class TouchDispatcher : Component
{
    public enum TouchDispatcherState { Unknown, Quit }

    const int MouseIdentifier = -1;
    static readonly PerSession<TouchDispatcher?> s_Instance = new();
    static readonly TouchPhase[] s_Order = [TouchPhase.Cancelled, TouchPhase.Ended, TouchPhase.Stationary, TouchPhase.Moved, TouchPhase.Began];

    public static TouchDispatcherState State => Session.IsRunning && !Session.Current.IsQuitting ? TouchDispatcherState.Unknown : TouchDispatcherState.Quit;

    /// <summary>The dispatcher of a scene, or else one made on first use. None once the game has begun to quit without one.</summary>
    public static TouchDispatcher? Instance
    {
        get
        {
            if (!s_Instance.Value.Exists() && State != TouchDispatcherState.Quit)
                s_Instance.Value = Scene.FindAnywhere<TouchDispatcher>() ?? Create();
            return s_Instance.Value.OrNull();
        }
    }

    public SingleTouchHandler SingleTouchHandler { get; } = new();
    public MultiTouchHandler MultiTouchHandler { get; } = new();

    /// <summary>All touches, in the order in which they began.</summary>
    public List<Touch> Touches { get; } = [];

    /// <summary>All touches, by what they do in this frame.</summary>
    public Dictionary<TouchPhase, List<Touch>> Phases { get; } = s_Order.Order().ToDictionary(phase => phase, _ => new List<Touch>());

    public int TouchCount => Touches.Count;

    public void Add(ISingleTouchObserver observer, int priority = 0, bool swallowsTouches = true) => SingleTouchHandler.Add(observer, priority, swallowsTouches);
    public void Remove(ISingleTouchObserver observer) => SingleTouchHandler.Remove(observer);
    public void GiveBack(ISingleTouchObserver observer, Touch touch) => SingleTouchHandler.GiveBack(observer, touch);
    public bool HandOver(ISingleTouchObserver from, Touch touch, ISingleTouchObserver to) => SingleTouchHandler.HandOver(from, touch, to);
    public void Add(IMultiTouchObserver observer, int priority = 0) => MultiTouchHandler.Add(observer, priority);
    public void Remove(IMultiTouchObserver observer) => MultiTouchHandler.Remove(observer);

    public void Dispatch(TouchPhase phase, List<Touch> touches)
    {
        List<Touch> unswallowed = SingleTouchHandler.Dispatch(phase, touches);
        foreach (Touch touch in touches)
            touch.IsOver = phase is TouchPhase.Ended or TouchPhase.Cancelled;
        MultiTouchHandler.Dispatch(phase, unswallowed);
    }

    /// <summary>Forgets all observers and touches, without a word to anybody; not from inside an observer.</summary>
    public void Clear()
    {
        MultiTouchHandler.ThrowIfLocked();
        SingleTouchHandler.ThrowIfLocked();
        MultiTouchHandler.Clear();
        SingleTouchHandler.Clear();
        foreach (List<Touch> touches in Phases.Values)
            touches.Clear();
        Touches.Clear();
    }

    protected override void Wake()
    {
        if (Instance != this)
            SceneObject.Destroy();
    }

    protected override void Update()
    {
        for (int i = 0; i < Touches.Count; i++)
        {
            if (!Continue(Touches[i]))
                Touches.RemoveAt(i--);
        }
        foreach (Finger finger in Input.Fingers)
        {
            if (!finger.IsTaken && !Knows(finger.Number))
                Begin(finger.Number, finger.Position);
        }
        if (Input.Mouse is { WentDown: true, IsTaken: false } && Input.Fingers.IsEmpty && !Knows(MouseIdentifier))
            Begin(MouseIdentifier, Input.Mouse.Position);

        foreach (List<Touch> touches in Phases.Values)
            touches.Clear();
        foreach (Touch touch in Touches)
            Phases[touch.Phase].Add(touch);
        foreach (TouchPhase phase in s_Order)
        {
            Dispatch(phase, Phases[phase]);
            // Switched off by an observer, which has cancelled them all.
            if (!IsOn)
                return;
        }
    }

    protected override void Disabled()
    {
        // What has ended is there until the next frame, but everybody knows.
        List<Touch> cancelled = Touches.FindAll(static touch => !touch.IsOver);
        foreach (Touch touch in cancelled)
            touch.Phase = TouchPhase.Cancelled;
        Dispatch(TouchPhase.Cancelled, cancelled);
        Touches.Clear();
    }

    static TouchDispatcher Create()
    {
        SceneObject home = new(nameof(TouchDispatcher));
        home.KeepAcrossLoads();
        return home.Add<TouchDispatcher>();
    }

    bool Knows(int identifier)
    {
        foreach (Touch touch in Touches)
        {
            if (touch.Identifier == identifier)
                return true;
        }
        return false;
    }

    void Begin(int identifier, Vector2 position) => Touches.Add(new Touch { Identifier = identifier, Phase = TouchPhase.Began, Position = position });

    /// <summary>Takes over what the finger did since the last frame; false once there is nothing more to tell.</summary>
    static bool Continue(Touch touch) => touch.Identifier < 0 ? ContinueMouse(touch, Input.Mouse) : ContinueFinger(touch);

    static bool ContinueMouse(Touch touch, in Mouse mouse)
    {
        // A click right after another is a new touch.
        if (touch.IsCancelledOrEnded)
            return false;
        touch.Phase = mouse.IsHeld ? TouchPhase.Moved : TouchPhase.Ended;
        Move(touch, mouse.Position);
        return true;
    }

    static bool ContinueFinger(Touch touch)
    {
        foreach (Finger finger in Input.Fingers)
        {
            if (finger.Number != touch.Identifier)
                continue;
            touch.Phase = (TouchPhase)finger.Phase;
            Move(touch, finger.Position);
            return true;
        }
        if (touch.IsCancelledOrEnded)
            return false;
        touch.Phase = TouchPhase.Cancelled;
        return true;
    }

    static void Move(Touch touch, Vector2 position)
    {
        touch.Position = position;
        // No time passes in a frame of a game that stands still.
        touch.Velocity = Clock.Delta > 0 ? (touch.Position - touch.PreviousPosition) / Clock.Delta : Vector2.Zero;
    }
}

using Stagehand.UI;

namespace Stagehand;

/// <summary>What a session starts from.</summary>
public sealed record SessionSettings
{
    /// <summary>Where time comes from: real time, or a stepped one for runs that can be repeated exactly.</summary>
    public TimeSource Time { get; init; } = new SystemTimeSource();

    /// <summary>Where chance begins. The same seed and the same input give the same run.</summary>
    public int Seed { get; init; } = 1;

    /// <summary>The phone or tablet that the game believes it runs on; the picture has the size of its screen.</summary>
    public DeviceProfile Device { get; init; } = new();

    /// <summary>The device that draws. It outlives the session; without one, nothing is drawn.</summary>
    public GraphicsDevice? Graphics { get; init; }

    /// <summary>The folder with the bundles that come with the game.</summary>
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The folder for everything that is kept between sessions; without one, nothing is written.</summary>
    public string? DataFolder { get; init; }

    /// <summary>
    /// The folder for the key to the <see cref="Secrets"/>. It lies elsewhere than the data, so that a copy of those gives nothing away;
    /// without one, the key lies among them.
    /// </summary>
    public string? KeyFolder { get; init; }
}

/// <summary>
/// One run of the game, from start to quit. A process has one at a time; when it ends, nothing of it is left for the next.
/// The window's loop, a script and a test all move it on with the same <see cref="Tick"/>.
/// </summary>
public sealed class Session : IDisposable
{
    /// <summary>
    /// How many milliseconds a disk may take to answer: each time that everything is saved, and once more at the end of the game. Until
    /// then, a write that takes longer simply goes on; at the end it has half a minute in all.
    /// </summary>
    const int Patience = 3_000, LastPatience = 20_000;

    static Session? s_Current;
    readonly CallbackList m_FixedSteps = new(Callbacks.FixedStep, Component.CallFixedStep);
    readonly CallbackList m_Updates = new(Callbacks.Update, Component.CallUpdate);
    readonly CallbackList m_LateUpdates = new(Callbacks.LateUpdate, Component.CallLateUpdate);
    readonly Queue<Component> m_ToStart = [];
    readonly List<EngineObject> m_ToRemove = [];
    readonly ILogHandler? m_LogHandlerBefore = Log.Handler;
    bool m_IsInFrame;

    public Session(SessionSettings? settings = null)
    {
        if (s_Current is not null)
            throw new EngineException("A session is running in this process; dispose it before starting another.");
        MainThread.BecomeThisOne();
        Number++;
        Settings = settings ?? new SessionSettings();
        Clock.Begin(Settings.Time);
        Chance.Begin(Settings.Seed);
        Picture = new Picture(Settings.Graphics ?? new NullGraphicsDevice(), Settings.Device.Screen);
        s_Current = this;
        AppDomain.CurrentDomain.UnhandledException += TellCrash;
    }

    public static Session Current => s_Current ?? throw new EngineException("No session is running; start one with new Session(settings).");

    public static bool IsRunning => s_Current is not null;

    /// <summary>Grows with every session that starts in this process.</summary>
    internal static int Number { get; private set; }

    public SessionSettings Settings { get; }

    /// <summary>True once the game has been told that it ends. Singletons are not made anew from then on.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>
    /// Told of an exception that nobody has caught, before the program ends; the session still stands. Called on the thread that has
    /// failed.
    /// </summary>
    public event Action<Exception>? Crashed;

    /// <summary>Why the game can't go on. Whoever calls <see cref="Tick"/> asks, and tells the player.</summary>
    public string? Failure { get; private set; }

    public Picture Picture { get; }

    internal RoutineRunner Routines { get; } = new();

    internal Triggers Triggers { get; } = new();

    internal MotionList Motions { get; } = new();

    internal ParticleList Particles { get; } = new();

    internal SoundDesk Sound { get; } = new();

    internal OpenWork OpenWork { get; } = new();

    /// <summary>Plays one frame.</summary>
    public void Tick()
    {
        EnsureBetweenFrames();
        MainThread.BecomeThisOne();
        m_IsInFrame = true;
        try
        {
            PlayFrame();
        }
        finally
        {
            m_IsInFrame = false;
        }
    }

    /// <summary>Plays one frame. This is the order in which everything happens.</summary>
    void PlayFrame()
    {
        Clock.BeginFrame();
        OpenWork.LetPass(Settings.Time);
        MainThread.Run();
        Input.BeginFrame();
        while (Clock.TakeFixedStep())
        {
            m_FixedSteps.Run();
            Triggers.Step();
            Routines.ResumeFixedStep();
        }
        Clock.EndFixedSteps();
        StartNewComponents();
        m_Updates.Run();
        Routines.ResumeFrame();
        Motions.Step();
        m_LateUpdates.Run();
        Particles.Step();
        Sound.Advance();
        CanvasUpdates.Current.Run();
        Picture.DrawFrame();
        Picture.EndFrame();
        Routines.ResumeEndOfFrame();
        RemoveDestroyed();
        Preferences.SaveFromTimeToTime();
        Log.TellRepeated();
    }

    /// <summary>Says why a game can't go on that has nothing left to show. The frame still ends as usual.</summary>
    public void GiveUp(string why) => Failure ??= why;

    /// <summary>
    /// Lets whoever runs the session tell <see cref="Crashed"/> about an exception that has escaped from it. Those of other threads are
    /// heard without that.
    /// </summary>
    public void TellCrash(Exception exception) => Log.GuardEach(Crashed, handler => handler(exception));

    void TellCrash(object sender, UnhandledExceptionEventArgs crash)
    {
        if (crash.ExceptionObject is Exception exception)
            TellCrash(exception);
    }

    /// <summary>Tells the game that it went to the background, or came back.</summary>
    public void Pause(bool isPaused)
    {
        if (isPaused)
        {
            Input.LetGo();
            Sound.Suspend();
        }
        Tell(Callbacks.Paused, component => component.CallPaused(isPaused));
        // From the background a game is often ended without a word.
        if (isPaused)
            SaveAll();
    }

    /// <summary>Tells the game that the player has turned to something else, or back to it.</summary>
    public void ChangeFocus(bool hasFocus)
    {
        Tell(Callbacks.FocusChanged, component => component.CallFocusChanged(hasFocus));
        if (!hasFocus)
            SaveAll();
    }

    /// <summary>Tells the game that it ends, while everything still stands; then takes it all down.</summary>
    public void Dispose()
    {
        if (s_Current != this)
            return;
        EnsureBetweenFrames();
        MainThread.BecomeThisOne();
        IsQuitting = true;
        try
        {
            Tell(Callbacks.Quitting, Component.CallQuitting);
            foreach (Scene scene in Scene.Loaded.ToArray())
                scene.Unload();
            RemoveDestroyed();
            OpenWork.Dispose();
            SaveAll();
            OpenWork.FinishWrites(LastPatience);
            Picture.End();
            Log.TellRepeated(all: true);
        }
        finally
        {
            AppDomain.CurrentDomain.UnhandledException -= TellCrash;
            Log.Handler = m_LogHandlerBefore;
            s_Current = null;
        }
    }

    /// <summary>Saves everything. All that has been begun is on the disk when the call returns, whoever began it, unless that takes too long.</summary>
    void SaveAll()
    {
        // Nothing is written on this thread, which would wait for as long as the disk likes.
        Preferences.SaveInBackground();
        Secrets.SaveInBackground();
        OpenWork.WaitForWrites(Patience);
    }

    internal void StartBeforeNextFrame(Component component) => m_ToStart.Enqueue(component);

    internal void Join(Component component, ComponentType type)
    {
        m_FixedSteps.Add(component, type);
        m_Updates.Add(component, type);
        m_LateUpdates.Add(component, type);
        Picture.AfterRender.Add(component, type);
    }

    internal void Leave(Component component, ComponentType type)
    {
        m_FixedSteps.Remove(component, type);
        m_Updates.Remove(component, type);
        m_LateUpdates.Remove(component, type);
        Picture.AfterRender.Remove(component, type);
    }

    internal void RemoveAtEndOfFrame(EngineObject item) => m_ToRemove.Add(item);

    void EnsureBetweenFrames()
    {
        if (m_IsInFrame)
            throw new EngineException("A callback of the frame that is running can't begin another one or end the session; leave that to whoever calls Tick.");
    }

    void StartNewComponents()
    {
        while (m_ToStart.TryDequeue(out Component? component))
            component.StartIfOn();
    }

    void RemoveDestroyed()
    {
        // The callbacks of those that go can mark more; they go in the same frame.
        for (int i = 0; i < m_ToRemove.Count; i++)
            m_ToRemove[i].DestroyNow();
        m_ToRemove.Clear();
        Triggers.ForgetGone();
        Scene.ForgetEmpty();
    }

    static void Tell(Callbacks callback, Action<Component> call)
    {
        foreach (Component component in Scene.FindAllAnywhere<Component>())
        {
            if (component.IsOn && component.Overrides(callback))
                component.Guard(call);
        }
    }
}

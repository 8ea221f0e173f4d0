using DezoLayout;

namespace DezoDebug;

/// <summary>
/// The developers' panel, over everything else. It hides behind the upper left corner, which has to be held for a long while. It also
/// hears all that is logged, from its first moment on.
/// </summary>
[FrameOrder(2000)]
public sealed partial class DevUI : Component
{
    public enum DevUIState { Hidden, Button, Visible, Minimized }

    /// <summary>How long the corner has to be held, in seconds: the first time, and once the panel has been found.</summary>
    const float FirstButtonDownTime = 20, NextButtonDownTime = 0.75f;

    const float ButtonSeconds = 3;

    /// <summary>The size of the face on the button, as a part of the button's height.</summary>
    const float FaceHeight = 0.35f;

    static readonly PerSession<DevUI?> s_Current = new();

    readonly GuiPointer m_Pointer = new();
    IGuiBoard? m_Board;
    bool m_HasNoBoard;
    bool m_HasDrawn;

    public static DevUI? Current { get => s_Current.Value.OrNull(); private set => s_Current.Value = value; }

    public static DevUI Instance => Current ?? Create();

    /// <summary>Raised in each frame, so that windows over the game that aren't among the <see cref="Clients"/> draw themselves.</summary>
    internal event Action? Drawing;

    public DevUIState State
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            StateStartTime = Clock.Now;
            ButtonDownTime = 0;
            if (value == DevUIState.Button)
                RequiredButtonDownTime = NextButtonDownTime;
        }
    }

    public float StateStartTime { get; set; }
    public float StateTime => Clock.Now - StateStartTime;

    /// <summary>How long the corner has been held without a break.</summary>
    public float ButtonDownTime { get; private set; }

    public float RequiredButtonDownTime { get; set; }

    /// <summary>How the panel looks. Content can bring a skin as the named resource "DevUISkin".</summary>
    public GuiSkin? Skin { get => field.OrNull(); set; }

    public GuiStyle ButtonStyle { get; private set; } = new();

    /// <summary>What the panel is written on. It comes with the first thing that there is to show.</summary>
    internal IGuiBoard? Board { get => m_Board; set => (m_Board, m_HasNoBoard) = (value, value is null); }

    /// <summary>Makes the panel, so that it hears what others have to say.</summary>
    public static void CreateDevUI() => _ = Instance;

    public void Show() => State = DevUIState.Visible;
    public void Hide() => State = DevUIState.Hidden;

    protected override void Wake()
    {
        TakeOverLog();
        Current = this;
        Skin ??= NamedResources.Load<GuiSkin>("DevUISkin") ?? new GuiSkin();
        ButtonStyle = new(Skin.Button);
        if (ButtonStyle.FixedHeight == 0)
            ButtonStyle.FixedHeight = 32;
        BuildConsoleStyles();
        AddOwnPages();
        RequiredButtonDownTime = FirstButtonDownTime;
        LoadConsoleMessageGroups();
        AddDefaultGroups();
    }

    protected override void Start()
    {
        SceneObject.Add<MemoryStatsWindow>();
        SceneObject.Add<FrameRateStatsWindow>();
        SceneObject.Add<LowDiskSpaceWindow>();
        IsFullScreen = ScreenUtility.IsPhone;
    }

    protected override void Enabled()
    {
        TakeTouches();
        Session.Current.Picture.ScreenDrawn += DrawOverScreen;
    }

    protected override void Disabled()
    {
        LeaveTouches();
        Session.Current.Picture.ScreenDrawn -= DrawOverScreen;
    }

    protected override void Destroyed()
    {
        if (Current == this)
        {
            Current = null;
            GiveBackLog();
        }
        m_Board?.Dispose();
        m_Board = null;
    }

    /// <summary>Brings messages and pages up to date and draws the panel, and then looks to the corner that opens it and to the touches on it.</summary>
    protected override void LateUpdate()
    {
        DrainIntake();
        DropOldToasts();
        RemoveLostClients();
        RemoveLostPages();
        FollowDebugCameraTarget();
        FitToScreen();

        m_HasDrawn = HasSomethingToShow && Draw();

        HoldButton();
        FitBlocker();
    }

    bool HasSomethingToShow => State != DevUIState.Hidden || ToastMessages.Count > 0 || Drawing is not null || HasEnabledClient;

    /// <summary>Draws the panel and the windows over the game. Where nothing can be drawn, it hides the panel and returns false: nobody is kept from the game by what he can't see.</summary>
    bool Draw()
    {
        if (PrepareBoard() is not { } board)
        {
            Hide();
            return false;
        }
        m_Pointer.Follow(ScreenSize, Scale, board.HasPointer);
        Gui.BeginPass(board, new(ScreenSize, Scale, m_Pointer.Position, m_Pointer.IsPressed, Skin!));
        DrawClients();
        Log.GuardEach(Drawing, static handler => Gui.Guard(handler, handler.Target));
        Gui.Guard(DrawToastWindow, this);
        Gui.Guard(DrawState, this);
        Gui.EndPass();
        return true;
    }

    void DrawState()
    {
        switch (State)
        {
            case DevUIState.Button:
                using (Gui.Area("button", ButtonRect))
                {
                    GuiStyle face = new(Skin!.Button) { FontSize = ButtonRect.Height * FaceHeight };
                    if (Gui.Button(":-)", new Rect(0, 0, ButtonRect.Width, ButtonRect.Height), face))
                        Show();
                }
                break;
            case DevUIState.Visible:
                DrawWindow();
                break;
            case DevUIState.Minimized:
                DrawMinimized();
                break;
        }
    }

    void DrawOverScreen()
    {
        if (m_HasDrawn)
            m_Board?.Draw();
    }

    /// <summary>The board on which the panel is drawn, made when it is first needed. None where nobody has built ImGui for this kind of machine.</summary>
    IGuiBoard? PrepareBoard()
    {
        if (m_Board is not null || m_HasNoBoard)
            return m_Board;
        try
        {
            return m_Board = new ImGuiBoard();
        }
        catch (Exception problem) when (problem is DllNotFoundException or BadImageFormatException or EntryPointNotFoundException)
        {
            m_HasNoBoard = true;
            Log.Warning($"The developers' panel can't be shown on this machine: {problem.Message.Split('\n')[0]}", this);
            return null;
        }
    }

    /// <summary>Counts how long the corner is held. After long enough the button appears in it, and goes again when nobody presses it.</summary>
    void HoldButton()
    {
        if (State == DevUIState.Hidden)
        {
            ButtonDownTime = m_Pointer.Holds(ButtonRectScreenspace, ScreenSize) ? ButtonDownTime + Clock.Delta : 0;
            if (ButtonDownTime > RequiredButtonDownTime)
                State = DevUIState.Button;
        }
        else if (State == DevUIState.Button && StateTime > ButtonSeconds)
        {
            State = DevUIState.Hidden;
        }
    }

    static DevUI Create()
    {
        SceneObject home = new(nameof(DevUI));
        home.KeepAcrossLoads();
        return home.Add<DevUI>();
    }
}

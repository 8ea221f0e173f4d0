using DezoApp.Project;
using DezoTouch;

namespace DezoApp;

/// <summary>
/// Leads out of a content, but not by accident: the first tap asks, with another icon, and only a second one within three
/// seconds goes. One that follows too fast, or a touch anywhere else, means no.
/// </summary>
public sealed partial class HomeButton : Component
{
    public enum States { Showing, Hiding, Hidden, Armed, Fired }

    /// <summary>The seconds for which the button waits for the second tap.</summary>
    public const float ArmedDuration = 3;

    const float ShrinkPerFrame = 0.6f;

    /// <summary>The seconds that are left until the button appears by itself; none when it doesn't. They don't pass while it is switched off.</summary>
    float? m_TimeToShow;

    [SceneData] public bool StartHidden { get; set; }

    /// <summary>Whether a button that starts hidden appears by itself.</summary>
    [SceneData] public bool AutoShow { get; set; }

    /// <summary>The seconds until a button that starts hidden appears by itself.</summary>
    [SceneData] public float AutoShowDelay { get; set; }

    /// <summary>Whether the kind of project decides if there is a button at all; see <see cref="ProjectInfo.IsCompositeProject"/>.</summary>
    [SceneData] public bool EnableByProjectType { get; set; }
    [SceneData] public bool EnableInCompositeProject { get; set; }
    [SceneData] public bool EnableInStandaloneProject { get; set; }

    /// <summary>Whether one tap is enough.</summary>
    [SceneData] public bool SkipArmedPhase { get; set; }

    /// <summary>The seconds within which a second tap comes too fast, and takes the question back.</summary>
    [SceneData] public float TapGuardDuration { get; set; }

    /// <summary>Called when the child goes home: leads out of the content.</summary>
    public Action? Action { get; set; }

    public States State { get; private set; }
    public float ArmedTimestamp { get; private set; }

    public bool CanDisplayInCurrentProject =>
        !EnableByProjectType || (ProjectInfo.Instance is { IsCompositeProject: true } ? EnableInCompositeProject : EnableInStandaloneProject);

    // For authoring tools: which of the settings have no meaning as the others are.
    public static bool CheckStartHidden(HomeButton button) => !button.StartHidden;
    public static bool CheckAutoShow(HomeButton button) => !button.AutoShow;
    public static bool CheckSkipArmedPhase(HomeButton button) => button.SkipArmedPhase;
    public static bool CheckEnableByProjectType(HomeButton button) => !button.EnableByProjectType;

    public void ShowAfterDelay(float delay)
    {
        if (CanDisplayInCurrentProject)
            m_TimeToShow = delay;
    }

    public void CancelShowAfterDelay() => m_TimeToShow = null;

    /// <summary>Shows a hidden button; one that asks takes the question back.</summary>
    public void Show()
    {
        if (!CanDisplayInCurrentProject || State is not (States.Hidden or States.Armed))
            return;
        ShowHome();
        if (State == States.Hidden)
            Unfold(HomeBounce);
        else
            HomeBounce?.Trigger();
        State = States.Showing;
    }

    /// <summary>Has the button shrink away. It can be shown again only after <see cref="HideImmediate"/>.</summary>
    public void Hide()
    {
        if (State is not (States.Showing or States.Armed or States.Fired))
            return;
        ShowHome();
        // It has to know its size before it shrinks, or it could never come back to it.
        HomeBounce?.Init();
        HomeBounce?.IsEnabled = false;
        State = States.Hiding;
    }

    public void HideImmediate()
    {
        Confirm?.IsActive = false;
        Home?.IsActive = false;
        TouchArea?.IsEnabled = false;
        m_DismissArea?.IsEnabled = false;
        State = States.Hidden;
    }

    /// <summary>Brings the button back when the child can't go home after all, and can try again.</summary>
    public void Refuse()
    {
        if (State != States.Fired)
            return;
        HideImmediate();
        Show();
    }

    protected override void Wake()
    {
        if (!CanDisplayInCurrentProject)
        {
            HideImmediate();
            return;
        }
        TouchAreaObserver?.TouchDownDelegate = OnTouchDown;
        TouchAreaObserver?.TouchUpDelegate = OnTouchUp;
        MakeDismissArea();
        if (StartHidden)
            HideImmediate();
    }

    protected override void Start()
    {
        if (StartHidden && AutoShow)
            ShowAfterDelay(AutoShowDelay);
    }

    protected override void Update()
    {
        if (m_TimeToShow is not null)
            WaitToShow();
        if (State == States.Armed && Clock.Now - ArmedTimestamp > ArmedDuration)
            Disarm();
        if (State == States.Hiding && Home is { } home)
            home.Transform.LocalScale *= ShrinkPerFrame;
    }

    protected override void Reset() => TapGuardDuration = 0.2f;

    /// <summary>Lets the icon give under the finger, also when that stays too long for a tap.</summary>
    void OnTouchDown(TouchArea touchArea, Touch touch)
    {
        if (State == States.Showing)
            HomeBounce?.Trigger();
        else if (State == States.Armed)
            ConfirmBounce?.Trigger();
    }

    void OnTouchUp(TouchArea touchArea, Touch touch)
    {
        if (!touch.IsTap)
            return;
        if (State == States.Armed)
            Fire();
        else if (State == States.Showing && SkipArmedPhase)
            Go(HomeBounce);
        else if (State == States.Showing)
            Arm();
    }

    void Arm()
    {
        m_DismissArea?.IsEnabled = true;
        Confirm?.IsActive = true;
        Home?.IsActive = false;
        ConfirmBounce?.Trigger();
        (ArmedTimestamp, State) = (Clock.Now, States.Armed);
    }

    void Fire()
    {
        if (Clock.Now - ArmedTimestamp < TapGuardDuration)
            Disarm();
        else
            Go(ConfirmBounce);
    }

    void Go(DezoUtils.BounceScaleBehaviour? icon)
    {
        TouchArea?.IsEnabled = false;
        m_DismissArea?.IsEnabled = false;
        icon?.Trigger();
        State = States.Fired;
        if (Action is null)
            Log.Warning("HomeButton fired with no Action assigned", this);
        try
        {
            Action?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            Refuse();
        }
    }

    void Disarm()
    {
        if (State != States.Armed)
            return;
        ShowHome();
        HomeBounce?.Trigger();
        State = States.Showing;
    }

    void WaitToShow()
    {
        m_TimeToShow -= Clock.Delta;
        if (State == States.Hidden && m_TimeToShow >= 0)
            return;
        m_TimeToShow = null;
        // Somebody may have shown it already, and a child be asked by it.
        if (State == States.Hidden)
            Show();
    }
}

using DezoAudio;
using DezoCore.Scenes;
using DezoNavigation;
using DezoTouch;

namespace DezoApp;

/// <summary>What the shell's own scenes have in common: each hears of touches, knows the scene after it, and can fade all sound.</summary>
public partial class BaseSceneController : SceneController, ISingleTouchObserver
{
    [SceneData] public int TargetFrameRate { get; set; }

    [SceneData] public bool ReceiveTouches { get; set => Change(ref field, value); }

    /// <summary>Whether whatever lies behind can take the same touch, too.</summary>
    [SceneData] public bool PassTouchesThrough { get; set => Change(ref field, value); }

    [SceneData] public int TouchPriority { get; set => Change(ref field, value); }

    [SceneData] public SceneReference NextScene { get; set; }

    /// <summary>Whether the next scene is brought in while this one is still seen.</summary>
    [SceneData] public bool ShouldPreloadNextScene { get; set; }

    /// <summary>The template of a <see cref="LoadingIndicator"/>; any other counts as none.</summary>
    [SceneData]
    public SceneObject? CustomLoader
    {
        get => field.OrNull();
        set => field = value?.Find<LoadingIndicator>() is null ? null : value;
    }

    /// <summary>The template of a <see cref="SceneTransition"/>; any other counts as none.</summary>
    [SceneData]
    public SceneObject? CustomTransition
    {
        get => field.OrNull();
        set => field = value?.Find<SceneTransition>() is null ? null : value;
    }

    /// <summary>Tells authoring tools that the settings for touches have no meaning.</summary>
    public static bool ReceiveTouchesIsDisabled(BaseSceneController controller) => !controller.ReceiveTouches;

    public override void OnWillBeDestroyed()
    {
        DeregisterFromTouchDispatcher();
        base.OnWillBeDestroyed();
    }

    public virtual bool OnTouchBegan(Touch touch) => false;
    public virtual void OnTouchMoved(Touch touch) { }
    public virtual void OnTouchEnded(Touch touch) { }
    public virtual void OnTouchCancelled(Touch touch) { }

    /// <summary>Leaves for the next scene. False when this one can't be left for now.</summary>
    public bool NavigateToNextScene() => NavigateToScene(NextScene);

    /// <summary>
    /// Leaves for another scene, with this one's own transition and indicator, if it has any. False when it can't be left for now.
    /// </summary>
    public bool NavigateToScene(SceneReference sceneReference)
    {
        if (SceneNavigator.Instance?.CanNavigateToScene(sceneReference) != true)
            return false;
        return NavigateToScene(sceneReference, Copy<SceneTransition>(CustomTransition), Copy<SceneTransition>(CustomTransition), Copy<LoadingIndicator>(CustomLoader), true);
    }

    public bool NavigateToScene(SceneReference sceneReference, SceneTransition? transitionOut, SceneTransition? transitionIn, LoadingIndicator? progressIndicator, bool unloadCurrentScene) =>
        SceneNavigator.Instance?.TryNavigateToScene(sceneReference, transitionOut, transitionIn, progressIndicator, unloadCurrentScene, unloadUnusedAssets: true) == true;

    public void FadeMasterVolumeIn(float duration = 1) => AudioManager.Instance?.FadeVolume(0, 1, duration, null);
    public void FadeMasterVolumeOut(float duration = 0.5f) => AudioManager.Instance?.FadeVolume(-1, 0, duration, null);

    protected void RegisterWithTouchDispatcher() => TouchDispatcher.Instance?.Add(this, TouchPriority, !PassTouchesThrough);
    protected void DeregisterFromTouchDispatcher() => TouchDispatcher.Instance?.Remove(this);

    protected override void Wake()
    {
        base.Wake();
        Clock.TargetFrameRate = TargetFrameRate;
        BackButtonController.Instance?.ShouldEnable = true;
    }

    protected override void Enabled()
    {
        if (ReceiveTouches)
            RegisterWithTouchDispatcher();
    }

    protected override void Disabled()
    {
        if (ReceiveTouches)
            DeregisterFromTouchDispatcher();
    }

    protected override void Start()
    {
        if (ShouldPreloadNextScene)
            SceneNavigator.Instance?.LoadScene(NextScene);
    }

    protected override void Reset() => (TargetFrameRate, ReceiveTouches) = (60, true);

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Synchronize();
    }

    /// <summary>Lets changed settings for touches take effect at once, but not in a scene that is still being built.</summary>
    void Synchronize()
    {
        if (SceneObject.Scene is null)
            return;
        if (ReceiveTouches)
            RegisterWithTouchDispatcher();
        else
            DeregisterFromTouchDispatcher();
    }

    static T? Copy<T>(SceneObject? template) where T : class => template?.Copy().Find<T>();
}

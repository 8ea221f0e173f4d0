/*
 * Shows a page before the intro and leaves it at the press of a button. When the scene comes in,
 * the controller gives its Continue to the SplashView as both actions and looks up the next scene;
 * the view passes its clicks to those actions. Continue then runs GoToSplashView without a new
 * view, which takes the current one away and calls NavigateToNextScene at the end.
 */
using System.Collections;
using DezoCore.Scenes;
using DezoNavigation;
using Stagehand.UI;

namespace Standalone.Project;

/// <summary>Controls a page before the intro, in projects that have one. Whatever is pressed there leads on.</summary>
public sealed partial class SplashSceneController : SceneController
{
    /// <summary>
    /// The page that GoToSplashView has to take away next; null once the last one has been left.
    /// </summary>
    SplashView? m_Current;

    [SceneData] public SplashView? SplashView { get => field.OrNull(); internal set; }
    [SceneData] public SceneReference NextScene { get; set; }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        if (SplashView is { } view)
        {
            view.CancelAction = Continue;
            view.ContinueAction = Continue;
            m_Current = view;
        }
        // Replaces whatever scene the scene data named, at each coming in.
        NextScene = StandaloneIntro.Find("[Standalone] Could not find next scene");
    }

    /// <summary>
    /// Leads on from the page. While the scene itself still comes in, nothing can follow, and the page stays: it is the only way on.
    /// </summary>
    public void Continue()
    {
        if (SceneNavigator.Instance is { } navigator && navigator.CanNavigateToScene(NextScene))
            StartRoutine(GoToSplashView(null, true, NavigateToNextScene));
    }

    public void NavigateToNextScene() =>
        SceneNavigator.Instance?.TryNavigateToScene(NextScene, FadeTransition.Create(), FadeTransition.Create(), null, unloadCurrentScene: true, unloadUnusedAssets: true);

    /// <summary>
    /// Swaps pages strictly in turn: the old one disappears and is switched off before the new one
    /// is switched on. With a null view only the first half happens. The completion runs last in
    /// both cases, so navigation waits for the page to go.
    /// </summary>
    public IEnumerator GoToSplashView(SplashView? view, bool animated, Action? completion)
    {
        if (m_Current.OrNull() is { } previous)
        {
            yield return previous.Disappear(animated);
            previous.SceneObject.IsActive = false;
        }
        m_Current = view;
        if (view is not null)
        {
            view.SceneObject.IsActive = true;
            yield return view.Appear(animated);
        }
        completion?.Invoke();
    }
}

/// <summary>The buttons of the page before the intro.</summary>
public sealed partial class SplashView : Component
{
    [SceneData] public Button? BackgroundButton { get => field.OrNull(); internal set; }
    [SceneData] public Button? CancelButton { get => field.OrNull(); internal set; }
    [SceneData] public Button? ContinueButton { get => field.OrNull(); internal set; }

    public Action? CancelAction { get; set; }
    public Action? ContinueAction { get; set; }

    public void Cancel() => Invoke(CancelAction, nameof(CancelAction));
    public void Continue() => Invoke(ContinueAction, nameof(ContinueAction));

    /// <summary>
    /// Ends at once, animated or not; callers can still wait for it as for any routine.
    /// </summary>
    public IEnumerator Appear(bool animated)
    {
        yield break;
    }

    public IEnumerator Disappear(bool animated)
    {
        yield break;
    }

    protected override void Start()
    {
        // A press on the background counts as a cancel. The handlers look up the actions at the
        // press, so these may be set before or after Start.
        BackgroundButton?.Clicked += Cancel;
        CancelButton?.Clicked += Cancel;
        ContinueButton?.Clicked += Continue;
    }

    /// <summary>
    /// An unset action leaves a warning with its name in the log instead of throwing.
    /// </summary>
    static void Invoke(Action? action, string name)
    {
        if (action is null)
            Log.Warning($"{name} Not implemented");
        else
            action();
    }
}

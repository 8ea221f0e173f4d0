using System.Collections;
using DezoApp;
using DezoApp.ContentSettings;
using DezoNavigation;
using StandaloneStore;

namespace Standalone.Project;

/// <summary>Controls the title of a build with one title. As soon as the scene is there, a page with the way into the content opens over it.</summary>
public partial class ZumaraStandaloneTitleSceneController : TitleSceneController
{
    bool m_IsReady, m_IsLeaving;

    /// <summary>What the title tells its content.</summary>
    [SceneData] public List<DataAsset> ContentSettings { get; internal set; } = [];

    public override bool IsReady => m_IsReady && base.IsReady;

    protected override bool JoinsOtherSounds => true;

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionIn(sceneController, transition);
        InitializeStandaloneStoreIfAvailable();
    }

    protected override void Start()
    {
        base.Start();
        m_IsReady = true;
    }

    protected virtual void InitializeStandaloneStoreIfAvailable()
    {
        if (StandaloneStore.StandaloneStore.Facade is not { } store)
            return;
        m_IsLeaving = false;
        StartRoutine(ShowPage(store));
    }

    protected virtual void ApplyContentSettings()
    {
        if (ContentSettings.Count > 0)
            ContentSettingsUtil.SetContentSettings(ContentSettings);
    }

    protected override void OnLedNowhere() => InitializeStandaloneStoreIfAvailable();

    /// <summary>Opens the title page over the scene. While it is there, it has the way into the content; whenever it isn't, the scene's own button has it.</summary>
    IEnumerator ShowPage(IStandaloneStoreFacade store)
    {
        DisableAllTouchAreas();
        // A page that is on its way would refuse this one.
        while (store.IsBusy)
            yield return null;
        store.OpenAndGoToOnboarding("Title", Close, SceneObject);
        // The page comes in over the scene's button, which looks like its own.
        while (store.IsBusy)
            yield return null;
        SceneObject? own = StartButton?.SceneObject;
        if (store.IsShowing)
        {
            own?.IsActive = false;
            // Whatever else in the scene answers a touch goes on doing so.
            EnableAllTouchAreas();
        }
        while (store.IsBusy || store.IsShowing)
            yield return null;
        if (m_IsLeaving)
            yield break;
        own.OrNull()?.IsActive = true;
        EnableAllTouchAreas();
    }

    void Close()
    {
        m_IsLeaving = true;
        DisableAllTouchAreas();
        ApplyContentSettings();
        StopMusicAndNavigateToNextScene();
    }
}

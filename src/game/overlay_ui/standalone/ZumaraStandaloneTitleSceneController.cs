using DezoApp;
using DezoApp.ContentSettings;
using DezoNavigation;

namespace Standalone.Project;

/// <summary>Speaks for the title of a build with one title. As soon as the scene is there, a page with the way into the content opens over it.</summary>
public partial class ZumaraStandaloneTitleSceneController : TitleSceneController
{
    bool m_IsReady;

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
        DisableAllTouchAreas();
        store.OpenAndGoToOnboarding("Title", Close, SceneObject);
    }

    protected virtual void ApplyContentSettings()
    {
        if (ContentSettings.Count > 0)
            ContentSettingsUtil.SetContentSettings(ContentSettings);
    }

    protected override void OnLedNowhere() => InitializeStandaloneStoreIfAvailable();

    void Close()
    {
        ApplyContentSettings();
        StopMusicAndNavigateToNextScene();
    }
}

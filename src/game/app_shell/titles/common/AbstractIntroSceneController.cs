using DezoCore.Scenes;

namespace DezoApp.Titles;

/// <summary>An intro that may lead to news before the title. There are none any more, so it is always the title.</summary>
public abstract partial class AbstractIntroSceneController : IntroSceneController
{
    [SceneData] internal SceneReference m_PromoScene;
    [SceneData] internal SceneReference m_TitleScene;

    public SceneReference ChooseNextScene() => m_TitleScene;

    protected override void Start()
    {
        NextScene = ChooseNextScene();
        base.Start();
    }
}

using System.Collections;
using DezoApp.Content;
using DezoApp.Project;
using DezoAudio;
using DezoBiz;
using DezoNavigation;
using DezoTouch;
using DezoUtils;

namespace DezoApp;

/// <summary>Controls the title: plays its music, and leads into the content when a child presses the start button.</summary>
public partial class TitleSceneController : BaseSceneController
{
    const float FadeOutDuration = 0.5f;

    Cached<TitleSceneTouchAreaObserver> m_StartButton;
    SceneObject? m_PressedButton;

    [Find] public partial VersionDisplayUtil? VersionDisplay { get; }

    /// <summary>The content that the start button leads to. Without one it leads to the next scene.</summary>
    [SceneData] public partial ContentInfo? ContentInfo { get; set; }

    [SceneData] public partial SoundClip? Music { get; set; }

    /// <summary>
    /// The project, which comes with the scene, and with it the curtain and the spinner of every way from here. Fetched at the first touch,
    /// they would hold up the answer.
    /// </summary>
    [SceneData] public ProjectInfo? Project { get; set; }

    /// <summary>The voice of the music; none until it begins for the first time.</summary>
    public AudioPlayer? MusicPlayer { get; private set; }

    public TitleSceneTouchAreaObserver? StartButton => m_StartButton.Get(this, static self =>
        Array.Find(self.FindAllBelow<TitleSceneTouchAreaObserver>(), static button => button.ButtonType == TitleSceneTouchAreaObserver.ButtonTypes.Start));

    /// <summary>
    /// Whether the music joins other sounds that go on, as they do after the film and behind a rising curtain. Only from silence does
    /// everything come in slowly.
    /// </summary>
    protected virtual bool JoinsOtherSounds => false;

    protected override void Start()
    {
        base.Start();
        if (VersionDisplay is null)
            SceneObject.Add<VersionDisplayUtil>();
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        StayAfterAll();
        DezoBizWillAppear(transition.Exists());
        StartRoutine(StartMusicNextFrame());
    }

    public override void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionIn(sceneController, transition);
        DezoBizDidAppear(transition.Exists());
    }

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionOut(sceneController, transition);
        DezoBizDidDisappear(transition.Exists());
    }

    public virtual void OnWebViewWillAppear() => StopMusic();
    public virtual void OnWebViewDidDisappear() => StartMusic();

    public virtual void DezoBizWillAppear(bool animated)
    {
        Facade.OnSceneWillAppear(animated);
        ForgetWebView();
        Facade.OnWebViewWillAppear += OnWebViewWillAppear;
        Facade.OnWebViewDidDisappear += OnWebViewDidDisappear;
    }

    public virtual void DezoBizDidAppear(bool animated) => Facade.OnSceneDidAppear(animated);
    public virtual void DezoBizWillDisappear(bool animated) => Facade.OnSceneWillDisappear(animated);

    public virtual void DezoBizDidDisappear(bool animated)
    {
        Facade.OnSceneDidDisappear(animated);
        ForgetWebView();
    }

    /// <summary>Called when the start button has been pressed: leads out of the title.</summary>
    public virtual void OnTouchStartButton(TouchArea touchArea, Touch touch)
    {
        if (SceneNavigator.Instance is not { IsReady: true })
            return;
        m_PressedButton = touchArea.SceneObject;
        DezoBizWillDisappear(true);
        DisableAllTouchAreas();
        BounceStartButton(touchArea.SceneObject);
        StopMusicAndNavigateToNextScene();
    }

    public virtual void StartMusic()
    {
        if (MusicPlayer is null && Music.Exists() && AudioManager.Instance?.Play(Music, new SceneObject("TitleMusic", SceneObject) { IsLeftOutOfCopies = true }.Transform) is { } voice)
        {
            MusicPlayer = voice;
            (voice.DontPool, voice.Source.Loops) = (true, true);
        }
        MusicPlayer.OrNull()?.Play();
        if (JoinsOtherSounds && AudioManager.Instance is { Volume: 1 } all)
            all.FadeVolume(1, 1, 0, null);
        else
            FadeMasterVolumeIn();
    }

    /// <summary>Stops the music at once. It begins anew the next time.</summary>
    public virtual void StopMusic()
    {
        if (AudioManager.Instance is not { } audio || !MusicPlayer.Exists())
            return;
        MusicPlayer.Stop();
        audio.Volume = 0;
        MusicPlayer.Source.Time = 0;
    }

    public virtual void StopMusicAndNavigateToNextScene()
    {
        FadeMasterVolumeOut(FadeOutDuration);
        StartRoutine(NavigateAfterFade());
    }

    public void DisableAllTouchAreas() => SetTouchAreas(false);
    public void EnableAllTouchAreas() => SetTouchAreas(true);

    public void BounceStartButton(SceneObject startButton)
    {
        startButton.Find<PulseScaleBehaviour>()?.IsEnabled = false;
        startButton.Find<BounceScaleBehaviour>()?.Trigger();
    }

    /// <summary>Leads on when the sound has faded. It counts the time itself: another fade could take the place of this one, and whoever waited for its end would wait for ever.</summary>
    IEnumerator NavigateAfterFade()
    {
        yield return Wait.Seconds(FadeOutDuration);
        MusicPlayer.OrNull()?.Stop();
        AudioManager.Instance?.Volume = 1;
        if (ProjectNavigator.Instance?.TryNavigateToContent(ContentInfo, false) == true)
            yield break;
        if (!string.IsNullOrEmpty(NextScene.Guid) && NavigateToNextScene())
            yield break;
        Log.Warning($"'{Name}' leads nowhere: {ContentInfo?.ToString() ?? "no content"} can't be entered, and there is no other scene.", this);
        StayAfterAll();
        DezoBizWillAppear(true);
        DezoBizDidAppear(true);
        StartMusic();
        OnLedNowhere();
    }

    /// <summary>Called when the start button has led nowhere: the child is still here, and needs a way on.</summary>
    protected virtual void OnLedNowhere() { }

    /// <summary>Lets the buttons be pressed again when one of them has led to a scene that can't be had.</summary>
    void StayAfterAll()
    {
        if (m_PressedButton is null)
            return;
        EnableAllTouchAreas();
        m_PressedButton.OrNull()?.Find<PulseScaleBehaviour>()?.IsEnabled = true;
        m_PressedButton = null;
    }

    IEnumerator StartMusicNextFrame()
    {
        yield return null;
        StartMusic();
    }

    void SetTouchAreas(bool areOn)
    {
        foreach (TouchArea area in FindAllBelow<TouchArea>())
            area.IsEnabled = areOn;
    }

    void ForgetWebView()
    {
        Facade.OnWebViewWillAppear -= OnWebViewWillAppear;
        Facade.OnWebViewDidDisappear -= OnWebViewDidDisappear;
    }
}

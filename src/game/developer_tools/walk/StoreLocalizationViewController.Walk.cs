using System.Collections;
using DezoLocalization;
using DezoUtils;

namespace DezoStore.Dev;

// The walk that goes by itself.
partial class StoreLocalizationViewController
{
    const string AutoKey = "Auto", PrefKeyLastOutput = "DezoStore.StoreLocalization.LastOutputFilePath", CommandLineMark = "DoCommandLineAutomation";

    AutoPlayConfig m_CurrentAutoPlayConfig;
    CoroutineHelper? m_Runner;

    /// <summary>Raised when a walk is complete, but not when it was stopped.</summary>
    public event Action<StoreLocalizationViewController>? OnAutomatedCaptureComplete;

    /// <summary>The folder for the pictures of the last complete walk, whether any were taken or not.</summary>
    public static string LastOutputFilePath { get => Preferences.GetText(PrefKeyLastOutput); set => Preferences.SetText(PrefKeyLastOutput, value); }

    public bool IsCycling => Runner.IsRunningCoroutine(AutoKey);

    /// <summary>How far the walk is, from 0 to 1.</summary>
    public float AutoPlayProgress { get; set; }

    /// <summary>Where the walk is, in words.</summary>
    public string AutoPlayInfo { get; set; } = "";

    public bool IsCapturingScreens { get => m_CurrentAutoPlayConfig.CaptureScreenshots; set => m_CurrentAutoPlayConfig.CaptureScreenshots = value; }
    public bool RestartCycleFromBeginning { get => m_CurrentAutoPlayConfig.Restart; set => m_CurrentAutoPlayConfig.Restart = value; }

    /// <summary>Whether pictures of the pages are taken from outside the game. This is only a mark: the game itself does nothing with it.</summary>
    public bool IsCommandLineCapture
    {
        get => SceneObject.FindChild(CommandLineMark) is not null;
        set
        {
            if (value == IsCommandLineCapture)
                return;
            if (value)
                _ = new SceneObject(CommandLineMark, SceneObject);
            else
                SceneObject.FindChild(CommandLineMark)!.Destroy();
        }
    }

    CoroutineHelper Runner => m_Runner ??= new(this);

    /// <summary>Begins a walk through the pages. Does nothing while one is on its way.</summary>
    /// <param name="callback">Called when it is over, also when it was stopped.</param>
    public void StartAutomatedCapture(AutoPlayConfig config, Action? callback)
    {
        if (IsCycling)
            return;
        Runner.StartCoroutine(AutoKey, AutoPlay(config));
        StartRoutine(WaitForAutoPlayComplete(callback));
    }

    /// <summary>Stops the walk. Language and page stay as they are. False when there was nothing to stop.</summary>
    public bool StopAutoPlay()
    {
        if (!IsCycling)
            return false;
        Runner.StopCoroutine(AutoKey);
        return true;
    }

    /// <summary>Walks through the pages in the way that was chosen in the window.</summary>
    IEnumerator AutoPlay() => AutoPlay(m_CurrentAutoPlayConfig with
    {
        DelaySeconds = IsCapturingScreens ? 0.1f : NonCaptureCycleTime,
        IncludeAllLanguages = IncludeAllLanguages,
    });

    IEnumerator AutoPlay(AutoPlayConfig config)
    {
        ILocalizationScreenCapture capture = CreateCapture();
        capture.InitializeCapture();
        m_CurrentAutoPlayConfig = config with { IncludeKeysForStrings = false };
        (AutoPlayProgress, AutoPlayInfo) = (0, "Starting");
        if (config.Restart)
        {
            Index = Views.Count - 1;
            yield return GoToView(null, animated: false);
        }
        Wait pause = Wait.Seconds(config.DelaySeconds);
        yield return pause;

        Locale before = Locale.Current;
        Language own = new(before.LanguageCode, before.ScriptCode, before.CountryCode);
        IReadOnlyList<Language> languages = config.IncludeAllLanguages ? Language.DefaultLanguages : [own];
        int visits = 0;
        foreach (Language language in languages)
        {
            LocalizedString.LocalizeToKeys = false;
            SetLanguage(language);
            for (int i = 0; i < Views.Count; i++)
            {
                yield return GoToNextView();
                AutoPlayProgress = Math.Clamp(++visits / (float)(languages.Count * Views.Count), 0, 1);
                AutoPlayInfo = $"[{language.Identifier}] {View.View?.GetType().Name ?? "n/a"}";
                TellOfSeveral(Views[Index]);
                yield return pause;
            }
        }

        SetLanguage(own);
        yield return GoToView(null, animated: false);
        (AutoPlayProgress, AutoPlayInfo) = (1, "Complete");
        capture.CompleteCapture();
        LastOutputFilePath = capture.FilePath;
        Log.GuardEach(OnAutomatedCaptureComplete, handler => handler(this));
    }

    public ILocalizationScreenCapture CreateCapture() => CaptureOutputType == CaptureOutputTypes.CSVCapture ? new CSVViewCapture() : new DefaultViewCapture();

    /// <summary>Logs which template is shown if several have a page of the same class: only that tells them apart.</summary>
    void TellOfSeveral(View template)
    {
        List<View> same = Views.FindAll(other => other.GetType() == template.GetType());
        if (same.Count > 1)
            StoreContext.Store.Info($"View type {template.GetType().Name} is used {same.Count} times; {template.Name} is {same.IndexOf(template) + 1}/{same.Count}");
    }

    IEnumerator WaitForAutoPlayComplete(Action? callback)
    {
        yield return Runner.WaitForCoroutine(AutoKey);
        callback?.Invoke();
    }
}

using System.Collections;
using DezoDebug;
using DezoLayout;
using DezoLocalization;
using Stagehand.UI;

namespace DezoStore.Dev;

/// <summary>
/// Shows the pages that lie over the scenes, filled with made-up content, one at a time and in any language. The arrows lead
/// through them, full stop and comma through the languages, and the space key opens a window that walks by itself. Nothing on the
/// pages can be pressed.
/// </summary>
public sealed partial class StoreLocalizationViewController : TouchedWindow
{
    const string PrefKeyIndex = "DezoStore.Dev.StoreDevLocalizationViewController.Index";

    readonly Dictionary<View, View?> m_SpawnedViews = [];
    readonly List<Language> m_Languages = [];
    EventSystem? m_EventSystem;
    int m_CurrentPage, m_CurrentLanguageIndex;

    /// <summary>The templates of the pages, in the order in which they are shown.</summary>
    [SceneData] public List<View> Views { get; set; } = [];

    [SceneData] public CaptureOutputTypes CaptureOutputType { get; set; }

    public bool IncludeAllLanguages { get; set; }

    /// <summary>Which of the templates is shown. It is the same when the scene is opened again.</summary>
    public int Index
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Math.Max(Views.Count - 1, 0));
            Preferences.SetInt(PrefKeyIndex, field);
        }
    }

    public ViewStruct View { get; private set; }

    /// <summary>The page that has been made of each template. One that was shown once is kept.</summary>
    public IReadOnlyDictionary<View, View?> SpawnedViews => m_SpawnedViews;

    [FindAnyBelow] public partial Canvas? Canvas { get; }

    public static void ClearPlayerPrefs() => Preferences.Delete(PrefKeyIndex);

    public IEnumerator GoToPreviousView() => GoBy(-1);
    public IEnumerator GoToNextView() => GoBy(1);

    /// <summary>Shows the pages in a language. The choice stays when the game is closed.</summary>
    public void SetLanguage(Language language)
    {
        LocaleProvider.WriteToPreferences(LocaleProvider.ReadFromPreferences().localeIdentifier, [language.Identifier]);
        Locale.Current = LocaleProvider.GetLocale();
    }

    protected override void Enabled()
    {
        m_EventSystem = EventSystem.Current;
        m_EventSystem?.IsEnabled = false;
        Panel.Drawing += DrawGui;
    }

    protected override void Disabled()
    {
        base.Disabled();
        DevUI.Current?.Drawing -= DrawGui;
        m_EventSystem.OrNull()?.IsEnabled = true;
    }

    protected override void Start() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        StoreContext.Store.Info($"Current Resolution: {Session.Current.Picture.Width} x {Session.Current.Picture.Height}");
        Index = Preferences.GetInt(PrefKeyIndex);
        if (Index < Views.Count)
            yield return GoToView(Views[Index], animated: false);
        IsGuiEnabled = !ScreenUtility.IsEditor;
        m_Languages.AddRange(Language.DefaultLanguages);
        yield return View.View?.ShowPage(0);
    }

    IEnumerator GoBy(int step)
    {
        if (Views.Count == 0)
            return GoToView(null, animated: false);
        Index = (Index + step + Views.Count) % Views.Count;
        return GoToView(Views[Index], animated: false);
    }

    /// <summary>Shows the page of a template in place of the one before. Without a template, nothing is shown.</summary>
    IEnumerator GoToView(View? template, bool animated)
    {
        if (View.View is { } before)
        {
            yield return before.Disappear(animated);
            before.SceneObject.IsActive = false;
        }
        if (template is null || Spawn(template) is not { } view)
            yield break;
        m_CurrentPage = 0;
        View = new(view, "");
        if (TryFill(view))
            yield return view.Appear(animated);
    }

    View? Spawn(View template)
    {
        if (m_SpawnedViews.TryGetValue(template, out View? view))
            return view.OrNull();
        SceneObject made = template.SceneObject.CopyOffStage();
        // Nothing in it may wake before it is shown.
        made.IsActive = false;
        made.IsLeftOutOfCopies = true;
        made.Name = template.Name;
        made.Transform.SetParent(Canvas?.Transform, keepScenePosition: false);
        return m_SpawnedViews[template] = made.Find<View>();
    }

    static bool TryFill(View view)
    {
        try
        {
            view.SceneObject.IsActive = true;
            view.InitializeDummyValues();
            view.Repaint();
            return true;
        }
        catch (Exception problem)
        {
            StoreContext.Store.Error($"Exception when trying to show viewStruct '{view.Name}'");
            StoreContext.Store.Exception(problem, view);
            return false;
        }
    }
}

using System.Collections;
using DezoCore.EventSystems;
using DezoLocalization;
using DezoStore;
using DezoStore.Dev;

namespace Desktop.Scenes;

/// <summary>Every page that can lie over the scenes, one after the other and in every language.</summary>
public sealed class WalkScene : Component
{
    static readonly string[] s_Texts = ["StandaloneStore/Localization/StandaloneStoreStrings", "StandaloneStore/Localization/DezoStoreStrings"];

    /// <summary>How many frames it takes until what a page has just begun has settled.</summary>
    const int FramesToSettle = 4;

    /// <param name="takesPictures">Whether pictures of all pages are taken right away. The console tells when they are there.</param>
    public static StoreLocalizationViewController Open(bool takesPictures = false)
    {
        DeveloperScenes.OpenContent("workshop", "workshop-scenes");
        LocaleProvider.Init();
        EventSystemProvider.InitializeOnLoad();
        foreach (string table in s_Texts)
            LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>(table));
        new StartPlan { FirstScene = "content/workshop/Walk.scene" }.Run();
        StoreLocalizationViewController walker = Scene.FindAnywhere<StoreLocalizationViewController>()!;
        if (takesPictures)
        {
            walker.IsCommandLineCapture = true;
            walker.UsesKeys = false;
            walker.SceneObject.Add<WalkScene>();
        }
        return walker;
    }

    protected override void Start() => StartRoutine(TakePictures(Find<StoreLocalizationViewController>()!));

    static IEnumerator TakePictures(StoreLocalizationViewController walker)
    {
        ILocalizationScreenCapture pictures = walker.CreateCapture();
        pictures.InitializeCapture();
        yield return null;
        walker.IsGuiEnabled = false;
        foreach (Language language in Language.DefaultLanguages)
        {
            walker.SetLanguage(language);
            for (int i = 0; i < walker.Views.Count; i++)
            {
                yield return walker.GoToNextView();
                View view = walker.View.View!;
                for (int page = 0; page < view.NumberOfPages; page++)
                {
                    yield return view.ShowPage(page);
                    // Parts that were hidden have heard nothing of the language.
                    view.Repaint();
                    for (int frame = 0; frame < FramesToSettle; frame++)
                        yield return null;
                    yield return pictures.CaptureScreenshot(page == 0 ? "" : $"-{page + 1}", walker.View, language);
                }
            }
        }
        pictures.CompleteCapture();
        // Whoever has asked for them reads the console, which shows nothing of the log but what is wrong.
        Console.WriteLine($"Pictures of all pages are in {pictures.FilePath}.");
    }
}

using DezoCore.EventSystems;
using DezoLocalization;
using DezoStore;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>A form that can be filled in with a finger or with the keyboard alone. F2 pretends that the device has its keyboard on the screen.</summary>
public sealed class FormsScene : Component
{
    static readonly string[] s_Subjects = ["Subscription", "Downloading", "MultipleDevices", "ReportBug", "Question", "ParentApp"];
    Transform m_Keyboard = null!;
    bool m_IsReady;

    public static FormsScene Open()
    {
        OpenPage("Forms");
        SceneObject clerk = new("clerk");
        clerk.KeepAcrossLoads();
        return clerk.Add<FormsScene>();
    }

    /// <summary>Opens a scene with nothing but a page.</summary>
    internal static void OpenPage(string scene)
    {
        DeveloperScenes.OpenContent("workshop", "workshop-scenes");
        EventSystemProvider.InitializeOnLoad();
        // Fields ask for their words as soon as they are there.
        LocalizationUtil.AddLocalizedStringReference(NamedResources.Load<LocalizedStringReference>("StandaloneStore/Localization/DezoStoreStrings"));
        new StartPlan { FirstScene = $"content/workshop/{scene}.scene" }.Run();
    }

    protected override void Wake()
    {
        SceneObject.Add<Canvas>().Order = 1;
        Image plate = new SceneObject("keyboard", SceneObject).Add<Image>();
        plate.Color = Color.Parse("#33384A");
        m_Keyboard = plate.Transform;
        m_Keyboard.AnchorMin = default;
        m_Keyboard.AnchorMax = new(1, 0);
        m_Keyboard.Pivot = default;
    }

    protected override void Update()
    {
        m_Keyboard.SizeDelta = new(0, ScreenKeyboard.Height);
        if (Input.WentDown(KeyCode.F2))
            ScreenKeyboard.Pretend(ScreenKeyboard.Current is null ? Session.Current.Picture.Height * 0.45f : 0);
        if (!m_IsReady && Scene.FindAnywhere<View>() is { } view)
            Fill(view);
    }

    void Fill(View view)
    {
        m_IsReady = true;
        view.Repaint();
        view.FindBelow<DropDownFormItem>()!.OptionItems = [.. s_Subjects.Select(static subject => LocalizationUtil.GetString($"AccountContactUsView.Subject.{subject}.Text", subject))];
        // A letter that is whole goes, and leaves an empty form. Else it stays, and what is missing is marked.
        view.FindAllBelow<Button>()[^1].Clicked = () =>
        {
            AbstractFormInput[] inputs = view.FindAllBelow<AbstractFormInput>();
            bool isWhole = Array.TrueForAll(inputs, static input => input.IsInputValid);
            foreach (AbstractFormInput input in inputs)
            {
                if (isWhole)
                    input.InputField!.Text = "";
                else
                    input.ForceValidationHighlightState();
            }
        };
    }
}

/*
 * Looks for texts that don't fit, on each page that the inherited Walker leads through, and on
 * notices and the error sign. A test sets the language, and some the screen size too, before the
 * first page is shown, then lets TextFit.Check add what it finds to a list. The list is judged
 * only at the end, so one run names all the faults of a case. Where a walk could pass because it
 * met nothing to check, a count is asserted as well.
 */
using System.Reflection;
using DezoApp.Project;
using DezoLocalization;
using DezoStore;
using Stagehand.UI;

namespace Tests.Overlay;

/// <summary>Every page in every language, on a wide screen, on high ones and on a phone.</summary>
public sealed class PageFitTests : PageWalk
{
    /// <summary>
    /// Identifiers instead of Language objects, so that each case is a plain text the test runner
    /// can show and run by itself. The tests make the Language from it again.
    /// </summary>
    public static TheoryData<string> Languages => [.. Language.DefaultLanguages.Select(static language => language.Identifier)];

    /// <summary>
    /// Four screens for each language, so three languages would give twelve cases.
    /// </summary>
    public static TheoryData<string, int, int> Screens
    {
        get
        {
            TheoryData<string, int, int> screens = [];
            foreach (Language language in Language.DefaultLanguages)
            {
                screens.Add(language.Identifier, 1280, 800);
                screens.Add(language.Identifier, 800, 1280);
                screens.Add(language.Identifier, 800, 900);
                screens.Add(language.Identifier, 800, 360);
            }
            return screens;
        }
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void No_text_is_cut_off_or_lies_over_another(string language, int width, int height)
    {
        Walker.SetLanguage(new(language));
        DeviceProfile.Current.Screen.Resize(width, height);
        List<string> wrong = [];
        foreach (View view in GoThroughPages())
            TextFit.Check(view.SceneObject, wrong);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void A_text_that_is_longer_than_its_field_moves_through_it_in_whole_lines()
    {
        List<string> wrong = [];
        int fields = 0;
        for (int i = 0; i < Walker.Views.Count; i++)
        {
            Walker.StartRoutine(Walker.GoToNextView());
            Tick(4);
            foreach (FormTextAreaInput input in Walker.View.View!.FindAllBelow<FormTextAreaInput>(includeInactive: true))
            {
                // A field may lie in a part of the page that is hidden at first, so it is switched
                // on together with all that is above it.
                for (SceneObject? at = input.SceneObject; at is not null; at = at.Parent)
                    at.IsActive = true;
                InputField field = input.InputField!;
                // Brackets and letters that reach below the line fill its height, and nine lines
                // are meant to be more than a field can show.
                field.Text = string.Join('\n', Enumerable.Repeat("(gypsy, jay)", 9));
                input.ForceActivateItem();
                Tick(2);
                fields++;
                // Eight steps up lead from the ninth line to the first, and eight steps down lead
                // back. The lines are measured after each step.
                for (int key = 0; key < 16; key++)
                {
                    Input.Post(new KeyInput(key < 8 ? KeyCode.Up : KeyCode.Down, true));
                    Tick();
                    Transform text = field.Label!.Transform, window = text.FindAbove<Mask>()!.Transform;
                    foreach (TextLine line in field.Label.Layout.Lines)
                    {
                        // The line's upper edge, taken from the label through the scene into the
                        // window's own measure, where y grows upwards.
                        float top = window.ToLocalPoint(text.ToScenePoint(new(0, text.Rect.Max.Y - line.Top, 0))).Y;
                        // The height of the line that lies within the window. In a window from 0
                        // to 100, a line of 20 with its top at 110 gives 100 - 90 = 10 and is cut;
                        // with its top at 130 it gives -10 and is wholly outside, which is fine.
                        float seen = Math.Min(top, window.Rect.Max.Y) - Math.Max(top - line.Height, window.Rect.Min.Y);
                        if (seen > 0.5f && seen < line.Height - 0.5f)
                            wrong.Add($"{Walker.View.View.Name}: after {key + 1} keys, {seen:0.0} of {line.Height:0.0} are seen of a line");
                    }
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // A walk that met no field would find nothing wrong either.
        Assert.True(fields > 0);
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Notices_and_the_sign_after_an_error_have_room(string language)
    {
        Walker.SetLanguage(new(language));
        List<string> wrong = [];
        Notice notice = NamedResources.Load<Notice>("DezoStore/Notice")!.CopyOffStage();
        Scene.Kept.Add(notice.SceneObject);
        foreach (string said in (string[])["WebPages.NoPage", "WebPages.NoBrowser", "SocialShare.NoLink", "SocialShare.Copied"])
        {
            notice.Label!.Text = LocalizationUtil.GetString($"{said}.Text", "");
            Tick();
            TextFit.Check(notice.SceneObject, wrong);
        }
        Scene.Load("content/app/scenes/Error.scene").Finish();
        // Scenes wait for their curtain.
        NavigateToErrorSceneController sign = Scene.FindAnywhere<NavigateToErrorSceneController>(includeInactive: true)!;
        sign.Content.IsActive = true;
        Tick();
        foreach (string reason in (string[])["OdrErrorNoWiFi", "OdrErrorNoInternet", "LowDiskSpace", "Default"])
        {
            sign.SetText(sign.m_LocalizedStringReference!.GetString($"NavigateToErrorSceneController.Error.Text.{reason}", "")!);
            Tick();
            TextFit.Check(sign.SceneObject, wrong);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void What_others_write_has_room_too(string language, int width, int height)
    {
        Walker.SetLanguage(new(language));
        DeviceProfile.Current.Screen.Resize(width, height);
        List<string> wrong = [];
        int pages = 0;
        for (int i = 0; i < Walker.Views.Count; i++)
        {
            Walker.StartRoutine(Walker.GoToNextView());
            View view = Walker.View.View!;
            // An address, a name, what a service answers: whatever a page is told to say.
            PropertyInfo[] told = [.. view.GetType().GetProperties()
                .Where(static property => property.PropertyType == typeof(string) && property.SetMethod is { IsPublic: true } && typeof(View).IsAssignableFrom(property.DeclaringType))];
            // A page without such a property is passed over.
            foreach (string text in told.Length > 0 ? TextFit.FromElsewhere : [])
            {
                Array.ForEach(told, property => property.SetValue(view, text));
                // Setting a property alone needn't change what is shown. Repaint brings it to the
                // labels, and the frames lay them out.
                view.Repaint();
                Tick(4);
                TextFit.Check(view.SceneObject, wrong, canBreakWords: true);
                // Others show it in a field.
                if (text == TextFit.FromElsewhere[0] && view.FindAllBelow<Label>().Any(label => label.Text.Contains(text) && label.FindAbove<Mask>() is null))
                    pages++;
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // At least four pages must really have shown the text, or the search for properties has
        // missed them.
        Assert.InRange(pages, 4, Walker.Views.Count);
    }
}

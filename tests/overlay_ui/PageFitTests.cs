using DezoLocalization;
using DezoStore;
using DezoStore.Dev;
using Desktop.Scenes;
using Stagehand.UI;

namespace Tests.Overlay;

/// <summary>Every page in every language, on a wide screen, on high ones and on a phone.</summary>
public sealed class PageFitTests : TestSession
{
    readonly StoreLocalizationViewController m_Walker;
    readonly SceneObject m_Canvas;

    public PageFitTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        m_Walker = WalkScene.Open();
        m_Walker.IsEnabled = false;
        m_Canvas = m_Walker.Canvas!.SceneObject;
    }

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
        m_Walker.SetLanguage(new(language));
        DeviceProfile.Current.Screen.Resize(width, height);
        List<string> wrong = [];
        for (int i = 0; i < m_Walker.Views.Count; i++)
        {
            m_Walker.StartRoutine(m_Walker.GoToNextView());
            View view = m_Walker.View.View!;
            for (int page = 0; page < view.NumberOfPages; page++)
            {
                view.StartRoutine(view.ShowPage(page));
                Tick(4);
                Check(view, wrong);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    void Check(View view, List<string> wrong)
    {
        List<(Label Label, Rect Area)> shown = [];
        foreach (Label label in view.FindAllBelow<Label>())
        {
            // What is written into a field may be longer than the field.
            if (!label.IsOn || label.Text.Length == 0 || label.FindAbove<Mask>() is not null)
                continue;
            Rect rect = label.Transform.Rect;
            if (label.Layout.Size.X > rect.Width + 1 || label.Layout.Size.Y > rect.Height + 1)
                wrong.Add($"{view.Name}: '{label.Text}' needs {label.Layout.Size}, and '{label.SceneObject.Parent!.Name}/{label.Name}' has {rect.Size}");
            if (BreaksWord(label))
                wrong.Add($"{view.Name}: a word of '{label.Text}' has no room on one line");
            Rect area = OnCanvas(label.Transform, label.Layout.Area(rect));
            if (area.X < 0 || area.Y < 0 || area.Max.X > m_Canvas.Transform.Size.X || area.Max.Y > m_Canvas.Transform.Size.Y)
                wrong.Add($"{view.Name}: '{label.Text}' leaves the screen");
            foreach ((Label other, Rect its) in shown)
            {
                if (new Rect(area.Min + new Vector2(2), area.Size - new Vector2(4)).Overlaps(its))
                    wrong.Add($"{view.Name}: '{label.Text}' lies over '{other.Text}'");
            }
            shown.Add((label, area));
        }
    }

    /// <summary>Japanese and Chinese may begin a new line anywhere.</summary>
    static bool BreaksWord(Label label)
    {
        foreach (TextLine line in label.Layout.Lines[1..])
        {
            if (label.Text[line.Start - 1] is < '\u2E80' and var last && label.Text[line.Start] < '\u2E80' && char.IsLetter(last) && char.IsLetter(label.Text[line.Start]))
                return true;
        }
        return false;
    }

    Rect OnCanvas(Transform from, in Rect area)
    {
        Vector3 min = m_Canvas.Transform.ToLocalPoint(from.ToScenePoint(new(area.Min, 0))), max = m_Canvas.Transform.ToLocalPoint(from.ToScenePoint(new(area.Max, 0)));
        return Rect.FromMinMax(min.AsVector2() + m_Canvas.Transform.Size / 2, max.AsVector2() + m_Canvas.Transform.Size / 2);
    }
}

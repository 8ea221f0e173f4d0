/*
 * Builds a page of controls in code and swaps its wording between two languages while it runs.
 * Open makes the canvas and adds the component; Wake makes the language row and two panels, fills
 * them through the Add helpers, and calls Speak last. AddText sets no text but notes the label
 * with both wordings in m_Texts, and Speak writes the right one to each. The language toggles call
 * Speak again later, and Update arranges the panels by the shape of the page.
 */
using DezoCore.EventSystems;
using Stagehand.UI;

namespace Desktop.Scenes;

/// <summary>Every control of the UI kit on one page, in German and in Japanese. The two toggles at the top change the language.</summary>
public sealed class ControlsScene : Component
{
    static readonly Color s_Paper = Color.Parse("#FFFDF6"), s_Ink = Color.Parse("#33384A"), s_Sea = Color.Parse("#5FB3B3");
    /// <summary>
    /// s_Faint is s_Ink with an alpha of hex 88, 136 of 255: the same ink at a little more than
    /// half strength.
    /// </summary>
    static readonly Color s_Orange = Color.Parse("#F08A4B"), s_Sun = Color.Parse("#F6C445"), s_Sand = Color.Parse("#F3E4C4"), s_Faint = Color.Parse("#33384A88");
    /// <summary>
    /// Speak overwrites each label in here at every change of language. A label whose text comes
    /// from a user or from options must stay out.
    /// </summary>
    readonly List<(Label Label, string German, string Japanese)> m_Texts = [];
    SceneObject m_Writing = null!, m_Choosing = null!;
    Label m_Answer = null!;
    DropDown m_Animals = null!;
    ToggleGroup m_Languages = null!;
    bool m_IsJapanese;

    public InputField NameField { get; private set; } = null!;
    public Button SendButton { get; private set; } = null!;
    public DropDown Animals => m_Animals;
    public ScrollView List { get; private set; } = null!;

    public static ControlsScene Open()
    {
        DeveloperScenes.AddCamera("#BFE3E6");
        EventSystemProvider.InitializeOnLoad();
        SceneObject page = new("Controls");
        page.Add<Canvas>();
        page.Add<CanvasScaler>();
        return page.Add<ControlsScene>();
    }

    protected override void Wake()
    {
        // The order counts: Speak switches a toggle from this first step, fills the drop-down from
        // the last, and reaches no label that is added after it.
        AddLanguages();
        m_Writing = AddPanel("Writing");
        m_Choosing = AddPanel("Choosing");
        FillWriting(m_Writing);
        FillChoosing(m_Choosing);
        Speak(isJapanese: false);
    }

    /// <summary>Puts the two panels side by side on a wide screen, and one above the other on a high one.</summary>
    protected override void Update()
    {
        if (Transform.Size.Y > Transform.Size.X)
        {
            // The 84 at the top clears the language row, which starts 16 below the edge and is 52
            // high: it ends at 68, and 16 stay free. At the middle, 14 on either side leave the
            // same 28 as at the edges.
            Place(m_Writing.Transform, new(0, 0.5f), new(1, 1), new(28, 14), new(-28, -84));
            Place(m_Choosing.Transform, new(0, 0), new(1, 0.5f), new(28, 28), new(-28, -14));
        }
        else
        {
            Place(m_Writing.Transform, new(0, 0), new(0.5f, 1), new(28, 28), new(-14, -84));
            Place(m_Choosing.Transform, new(0.5f, 0), new(1, 1), new(14, 28), new(-28, -84));
        }

        static void Place(Transform panel, Vector2 anchorMin, Vector2 anchorMax, Vector2 lower, Vector2 upper)
        {
            // Update comes here every time, so a panel already in place is left alone. The anchors
            // alone tell the two arrangements apart: new offsets with the same anchors wouldn't
            // get through. Below, the anchors are set first because offsets are measured from
            // them.
            if (panel.AnchorMin == anchorMin && panel.AnchorMax == anchorMax)
                return;
            (panel.AnchorMin, panel.AnchorMax) = (anchorMin, anchorMax);
            (panel.OffsetMin, panel.OffsetMax) = (lower, upper);
        }
    }

    public void Speak(bool isJapanese)
    {
        m_IsJapanese = isJapanese;
        // Keeps the toggles right when code calls this. When a toggle calls it, that one is on
        // already.
        m_Languages.Toggles[isJapanese ? 1 : 0].Value = true;
        Font.Language = isJapanese ? "ja" : "de";
        foreach ((Label label, string german, string japanese) in m_Texts)
            label.Text = isJapanese ? japanese : german;
        // Both lists have the same animals in the same order, so an index means one animal in
        // either language: 4 is Giraffe and きりん.
        string[] animals = isJapanese
            ? ["ふくろう", "かめ", "はりねずみ", "しろくま", "きりん", "かわうそ", "ペンギン", "りす"]
            : ["Eule", "Schildkröte", "Igel", "Eisbär", "Giraffe", "Fischotter", "Pinguin", "Eichhörnchen"];
        m_Animals.SetOptions(animals.Select(static name => new DropDownOption(name)));
    }

    void AddLanguages()
    {
        SceneObject row = new("Languages", SceneObject);
        HorizontalGroup group = row.Add<HorizontalGroup>();
        (group.Spacing, group.Alignment) = (14, TextAlignment.MiddleCenter);
        row.Transform.AnchorMin = new(0, 1);
        row.Transform.AnchorMax = new(1, 1);
        row.Transform.Pivot = new(0.5f, 1);
        (row.Transform.SizeDelta, row.Transform.AnchoredPosition) = (new(0, 52), new(0, -16));
        m_Languages = row.Add<ToggleGroup>();
        // Speak finds the toggles by their place, German at 0 and Japanese at 1, so this order has
        // to stay. Each has its own name for both wordings and so reads the same after a change.
        foreach ((string name, bool isJapanese) in new[] { ("Deutsch", false), ("日本語", true) })
        {
            (Toggle toggle, _) = AddToggle(row, name, name);
            toggle.Group = m_Languages;
            toggle.ValueChanged += isOn =>
            {
                // A toggle that goes off reports as well; only the one that goes on may choose the
                // language.
                if (isOn)
                    Speak(isJapanese);
            };
        }
    }

    void FillWriting(SceneObject panel)
    {
        AddText(panel, "Schreib uns!", "お手紙をください", 38, FontStyle.Bold);
        AddText(panel,
            "Bitte eine erwachsene Person, dir zu helfen. Die <color=#D9583B>Datenschutzbestimmungen für <b>Erziehungsberechtigte</b></color> findest du auf der nächsten Seite.",
            "おうちの人に手伝ってもらってください。<color=#D9583B>保護者の方への<b>プライバシーポリシー</b></color>は、次のページにあります。", 21);
        NameField = AddField(panel, "Vorname", "なまえ", 52);
        AddField(panel, "Passwort", "パスワード", 52).IsPassword = true;
        InputField letter = AddField(panel, "Was möchtest du erzählen?", "どんなおはなしですか？", 96);
        letter.HasLines = true;
        letter.SceneObject.Find<LayoutElement>()!.FlexibleHeight = 1;

        SceneObject buttons = new("Buttons", panel);
        HorizontalGroup row = buttons.Add<HorizontalGroup>();
        (row.Spacing, row.FillsWidth) = (16, true);
        SendButton = AddButton(buttons, "Abschicken", "おくる", s_Orange);
        AddButton(buttons, "Zurück", "もどる", s_Sea);
        AddButton(buttons, "Gesperrt", "つかえません", s_Sea).IsInteractable = false;
        // This is a text like the others, a space in both languages, so a change of language also
        // clears the last answer.
        m_Answer = AddText(panel, " ", " ", 19);
        SendButton.Clicked += () => m_Answer.Text = m_IsJapanese ? $"ありがとう、{NameField.Text}さん！" : $"Danke, {NameField.Text}!";
    }

    void FillChoosing(SceneObject panel)
    {
        AddText(panel, "Such dir etwas aus", "えらんでね", 38, FontStyle.Bold);
        m_Animals = AddDropDown(panel);
        AddToggle(panel, "Mit Musik und Geräuschen", "おんがくと おとを だす").Toggle.Value = true;
        AddToggle(panel, "Nur über WLAN herunterladen", "Wi-Fi のときだけ ダウンロードする");
        List = AddList(panel, out SceneObject content);
        List.SceneObject.Find<LayoutElement>()!.FlexibleHeight = 1;
        for (int i = 1; i <= 12; i++)
        {
            SceneObject item = AddBox($"Item {i}", content, i % 2 == 0 ? s_Sun : s_Sand, 3);
            item.Add<HorizontalGroup>().Padding = new(16, 16, 10, 13);
            AddText(item, $"Geschichte Nummer {i}: Der längste Tag im Garten", $"第{i}話　にわの いちばん ながい いちにち", 20);
        }
        SceneObject best = AddBox("Best fit", panel, s_Sea, 4);
        best.Add<LayoutElement>().PreferredHeight = 64;
        Label fitted = AddText(best, "Donaudampfschifffahrtsgesellschaft", "おおきな文字がはこにぴったり", 30, FontStyle.Bold);
        // The size of 30 gives way to what fits between 10 and 44. The box is 64 high and the
        // margin 8 on each side, so 48 are left for the text. The bold style is kept, as "with"
        // changes just what it names.
        fitted.Settings = fitted.Settings with { HasBestFit = true, MinSize = 10, MaxSize = 44, Alignment = TextAlignment.MiddleCenter };
        fitted.Color = s_Paper;
        fitted.Transform.Stretch(8);
    }

    SceneObject AddPanel(string name)
    {
        SceneObject panel = AddBox(name, SceneObject, Color.Parse("#FFF6E4"), 8);
        panel.Find<PaperBox>()!.Radius = 32;
        VerticalGroup group = panel.Add<VerticalGroup>();
        group.Padding = new(32, 32, 24, 32);
        group.Spacing = 14;
        group.FillsWidth = true;
        return panel;
    }

    static SceneObject AddBox(string name, SceneObject parent, Color color, float thickness)
    {
        SceneObject box = new(name, parent);
        PaperBox paper = box.Add<PaperBox>();
        (paper.Color, paper.Thickness) = (color, thickness);
        return box;
    }

    /// <summary>
    /// Leaves the label without its text: Speak puts that in, so whoever adds a text after Wake has
    /// to call Speak again.
    /// </summary>
    Label AddText(SceneObject parent, string german, string japanese, float size, FontStyle style = FontStyle.Normal)
    {
        Label label = new SceneObject("Text", parent).Add<Label>();
        (label.Settings, label.Color) = (new() { Size = size, Style = style }, s_Ink);
        m_Texts.Add((label, german, japanese));
        return label;
    }

    Button AddButton(SceneObject parent, string german, string japanese, Color color)
    {
        SceneObject box = AddBox(german, parent, color, 5);
        HorizontalGroup group = box.Add<HorizontalGroup>();
        (group.Padding, group.Alignment) = (new(18, 18, 12, 16), TextAlignment.MiddleCenter);
        AddText(box, german, japanese, 23, FontStyle.Bold).Color = s_Paper;
        box.Add<ControlLook>();
        return box.Add<Button>();
    }

    (Toggle Toggle, Label Label) AddToggle(SceneObject parent, string german, string japanese)
    {
        SceneObject row = new(german, parent);
        row.Add<TouchShield>();
        HorizontalGroup group = row.Add<HorizontalGroup>();
        (group.Spacing, group.Alignment) = (12, TextAlignment.MiddleLeft);
        SceneObject box = AddBox("Box", row, s_Paper, 3);
        LayoutElement size = box.Add<LayoutElement>();
        (size.PreferredWidth, size.PreferredHeight) = (36, 36);
        SceneObject mark = AddBox("Mark", box, s_Orange, 0);
        mark.Transform.Stretch(8);
        mark.Transform.AnchoredPosition = new(0, 1.5f);
        Toggle toggle = row.Add<Toggle>();
        row.Add<ControlLook>().PressedSize = 0.96f;
        Label label = AddText(row, german, japanese, 21);
        ToggleLook look = row.Add<ToggleLook>();
        look.On = mark;
        // A new toggle is off, so its mark starts hidden; ToggleLook knows it as the part that
        // belongs to "on".
        mark.IsActive = false;
        return (toggle, label);
    }

    /// <summary>
    /// The height also decides how the text lies: above 60 it begins at the top, as in the letter
    /// with 96; in the fields with 52 it lies in the middle.
    /// </summary>
    InputField AddField(SceneObject parent, string german, string japanese, float height)
    {
        SceneObject box = AddBox(german, parent, s_Paper, 3);
        box.Add<LayoutElement>().PreferredHeight = height;
        SceneObject window = new("Window", box);
        // The margins are 18 at the sides, 10 below and 8 above, so a field of 52 has 34 for its
        // text. The mask cuts off what reaches beyond.
        window.Transform.Stretch();
        (window.Transform.OffsetMin, window.Transform.OffsetMax) = (new(18, 10), new(-18, -8));
        window.Add<Mask>();
        Label placeholder = AddText(window, german, japanese, 22), label = AddText(window, "", "", 22);
        // What someone writes must not be overwritten by Speak, so the entry of the second label
        // is taken out again. It is the last one because the placeholder is made before it; the
        // other way round, the placeholder would lose its translation.
        m_Texts.RemoveAt(m_Texts.Count - 1);
        placeholder.Color = s_Faint;
        placeholder.Alignment = label.Alignment = height > 60 ? TextAlignment.UpperLeft : TextAlignment.MiddleLeft;
        placeholder.Transform.Stretch();
        label.Transform.Stretch();
        InputField field = box.Add<InputField>();
        field.Label = label;
        field.Placeholder = placeholder;
        field.CaretColor = s_Orange;
        return field;
    }

    DropDown AddDropDown(SceneObject parent)
    {
        SceneObject box = AddBox("Animals", parent, s_Paper, 4);
        box.Add<LayoutElement>().PreferredHeight = 52;
        Label caption = AddCaption(box);
        SceneObject arrow = AddBox("Arrow", box, s_Orange, 0);
        (arrow.Transform.AnchorMin, arrow.Transform.AnchorMax) = (new(1, 0.5f), new(1, 0.5f));
        (arrow.Transform.Size, arrow.Transform.AnchoredPosition) = (new(16, 16), new(-30, 2));
        arrow.Transform.LocalAngles = new(0, 0, 45);
        arrow.Find<PaperBox>()!.Radius = 4;
        box.Add<ControlLook>().PressedSize = 0.97f;

        ScrollView list = AddList(box, out SceneObject content);
        // This is a pattern for the drop-down, not a list to be seen on the page from the start,
        // so it is inactive.
        list.SceneObject.IsActive = false;
        SceneObject item = AddBox("Item", content, s_Paper, 0);
        item.Add<LayoutElement>().PreferredHeight = 46;
        SceneObject mark = AddBox("Mark", item, s_Sun, 0);
        mark.Transform.Stretch();
        AddCaption(item);
        item.Add<ToggleLook>().On = mark;

        DropDown animals = box.Add<DropDown>();
        animals.Caption = caption;
        animals.ListTemplate = list.SceneObject;
        animals.ItemTemplate = item.Add<Toggle>();
        return animals;
    }

    /// <summary>
    /// Keeps its label out of m_Texts, unlike AddText: these show the options of the drop-down,
    /// which Speak replaces as a whole.
    /// </summary>
    static Label AddCaption(SceneObject parent)
    {
        Label label = new SceneObject("Text", parent).Add<Label>();
        (label.Settings, label.Color) = (new() { Size = 22, Alignment = TextAlignment.MiddleLeft }, s_Ink);
        label.Transform.Stretch();
        (label.Transform.OffsetMin, label.Transform.OffsetMax) = (new(18, 3), new(-18, 0));
        return label;
    }

    static ScrollView AddList(SceneObject parent, out SceneObject content)
    {
        SceneObject box = AddBox("List", parent, s_Paper, 4);
        // FillChoosing finds this element again to let its list grow beyond 90, so it has to stay
        // on the same object as the ScrollView.
        box.Add<LayoutElement>().MinHeight = 90;
        SceneObject window = new("Window", box);
        window.Transform.Stretch(10);
        window.Transform.AnchoredPosition = new(0, 2);
        window.Add<Mask>();
        content = new("Content", window);
        // The content hangs from the top edge of the window over its full width, and grows
        // downwards from there.
        content.Transform.AnchorMin = new(0, 1);
        content.Transform.AnchorMax = new(1, 1);
        content.Transform.Pivot = new(0.5f, 1);
        (content.Transform.SizeDelta, content.Transform.AnchoredPosition) = (default, default);
        VerticalGroup group = content.Add<VerticalGroup>();
        (group.Spacing, group.FillsWidth) = (8, true);
        // The content has a height of 0 until the fitter gives it that of its items; without the
        // fitter there would be nothing to scroll.
        content.Add<ContentFitter>().Height = FitMode.Preferred;
        ScrollView view = box.Add<ScrollView>();
        (view.Content, view.Window) = (content.Transform, window.Transform);
        return view;
    }
}

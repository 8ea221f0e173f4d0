using Desktop.Scenes;
using DezoStore;
using Stagehand.UI;

namespace Tests.Overlay;

/// <summary>The form with one of each thing, filled in as parents do.</summary>
public sealed class FormTests : TestSession
{
    readonly FormInput m_Name;
    readonly FormEmailInput m_Email;
    readonly FormPasswordInput m_Password;
    readonly FormTextAreaInput m_Letter;
    readonly DropDownFormItem m_Subject;
    readonly FormInputNavigation m_Form;

    public FormTests() : base(contentFolder: Path.Combine(AppContext.BaseDirectory, "content"))
    {
        FormsScene.Open();
        Tick(3);
        m_Form = Scene.FindAnywhere<FormInputNavigation>()!;
        m_Name = m_Form.FindBelow<FormInput>()!;
        m_Email = m_Form.FindBelow<FormEmailInput>()!;
        m_Password = m_Form.FindBelow<FormPasswordInput>()!;
        (m_Letter, m_Subject) = (m_Form.FindBelow<FormTextAreaInput>()!, m_Form.FindBelow<DropDownFormItem>()!);
    }

    void Press(KeyCode key, int frames = 20)
    {
        Input.Post(new KeyInput(key, true));
        Input.Post(new KeyInput(key, false));
        Tick(frames);
    }

    void Type(string text)
    {
        Input.Post(new TextInput(text));
        Tick(2);
    }

    [Fact]
    public void It_is_filled_in_by_keyboard_alone()
    {
        // The subject: opened, one further down, chosen.
        Press(KeyCode.Tab);
        Press(KeyCode.Return);
        Assert.True(m_Subject.IsItemFocused);
        Press(KeyCode.Down);
        Press(KeyCode.Space);
        Assert.Equal((1, false), (m_Subject.SelectedItemInt, m_Subject.IsItemFocused));
        Press(KeyCode.Tab);
        Type("Anna");
        Press(KeyCode.Return);
        Type("anna@example");
        Press(KeyCode.Return);
        // It won't do yet, so the keys stay here, and the field says why.
        Assert.True(m_Email.IsItemFocused && m_Email.InputField!.IsFocused);
        Assert.Equal(m_Email.m_TintGraphicsErrorColor, m_Email.m_TintGraphics[0]!.Color);
        Type(".");
        Assert.Equal(m_Email.m_TintGraphicsErrorColor, m_Email.m_TintGraphics[0]!.Color);
        Type("org");
        Assert.Equal(m_Email.m_TintGraphicsFocusColor, m_Email.m_TintGraphics[0]!.Color);
        // Keyboards that complete words add a space.
        Type(" ");
        Press(KeyCode.Return);
        Type("secret");
        Press(KeyCode.Return);
        Type("Hello");
        Press(KeyCode.Return);
        Type("there");
        Assert.Equal(("Anna", "anna@example.org", "secret", "Hello\nthere"), (m_Name.InputText, m_Email.InputText, m_Password.InputText, m_Letter.InputText));
        Press(KeyCode.Tab);
        Press(KeyCode.Return);
        // It is sent, and the next one can be written.
        Assert.Equal(("", "", "", ""), (m_Name.InputText, m_Email.InputText, m_Password.InputText, m_Letter.InputText));
    }

    [Fact]
    public void Keys_choose_from_a_list_that_the_form_has_opened()
    {
        m_Subject.ForceActivateItem();
        Tick();
        Press(KeyCode.Down);
        Press(KeyCode.Space);
        Assert.Equal((1, false), (m_Subject.SelectedItemInt, m_Subject.IsItemFocused));
    }

    [Fact]
    public void It_makes_room_for_a_keyboard_on_the_screen_and_stays_there_from_field_to_field()
    {
        ScreenKeyboard.Pretend(300);
        List<string> told = [];
        m_Email.OnFocus += _ => told.Add("email has it");
        m_Name.OnFocusLost += _ => told.Add("name lost it");
        Transform content = m_Form.m_ShiftContentContainer!;
        m_Name.ForceActivateItem();
        Tick(30);
        float first = content.AnchoredPosition.Y;
        Type("Anna");
        Press(KeyCode.Return, 0);
        for (int i = 0; i < 40; i++)
        {
            Tick();
            Assert.True(content.AnchoredPosition.Y >= first - 0.01f, $"It slid down to {content.AnchoredPosition.Y} on its way to the next field.");
        }
        Assert.True(content.AnchoredPosition.Y > first + 50);
        Assert.Equal(["email has it", "name lost it"], told);
        m_Email.ForceDeactivateItem();
        Tick(40);
        Assert.Equal(Vector2.Zero, content.AnchoredPosition);
    }

    [Fact]
    public void A_field_tells_by_its_edge_whether_the_text_will_do()
    {
        Graphic edge = m_Password.m_TintGraphics[0]!;
        m_Password.ForceActivateItem();
        Assert.Equal(m_Password.m_TintGraphicsFocusColor, edge.Color);
        Type("12345");
        m_Password.ForceDeactivateItem();
        Assert.False(m_Password.IsItemFocused);
        Tick(20);
        Assert.Equal(m_Password.m_TintGraphicsErrorColor, edge.Color);
        m_Password.InputField!.Text = "123456";
        m_Password.ForceValidationHighlightState();
        Assert.Equal(m_Password.m_TintGraphicsDefaultColor, edge.Color);
        Assert.True(m_Password.InputField.IsPassword);
        m_Password.m_ShowPasswordButton!.Clicked!();
        Assert.False(m_Password.InputField.IsPassword);
        // Whoever has looked writes on.
        Assert.True(m_Password.InputField.IsFocused);

        // Switched off, there is no time to wait.
        bool isLost = false;
        m_Name.OnFocusLost += _ => isLost = true;
        m_Name.ForceActivateItem();
        m_Name.SceneObject.IsActive = false;
        Assert.True(isLost);
        Assert.Equal(m_Name.m_TintGraphicsErrorColor, m_Name.m_TintGraphics[0]!.Color);
    }

    [Fact]
    public void A_letter_grows_with_its_lines()
    {
        m_Letter.m_GrowWithTextVertical = true;
        m_Letter.ForceActivateItem();
        Tick(2);
        float empty = m_Letter.m_LayoutElement!.MinHeight;
        m_Letter.RequestKeyboardShiftReposition = false;
        for (int line = 0; line < 8; line++)
            Type("\n");
        Assert.True(m_Letter.m_LayoutElement.MinHeight > empty + 100);
        Assert.True(m_Letter.RequestKeyboardShiftReposition);
        m_Letter.RequestKeyboardShiftReposition = false;
        Tick(3);
        Assert.False(m_Letter.RequestKeyboardShiftReposition);
        m_Letter.InputField!.Text = "";
        Tick(2);
        Assert.Equal(empty, m_Letter.m_LayoutElement.MinHeight);
    }

    [Fact]
    public void A_header_leaves_its_room_to_the_form_while_somebody_writes()
    {
        SceneObject header = new("header", m_Form.SceneObject) { IsActive = false };
        (header.Transform.SizeDelta, header.Transform.AnchoredPosition) = (new(400, 90), new(7, -20));
        header.Add<CollapsibleHeader>().m_FormNavigation = m_Form;
        header.IsActive = true;
        Tick();
        m_Name.ForceActivateItem();
        Tick(40);
        Assert.Equal(new(7, 90), header.Transform.AnchoredPosition);
        Press(KeyCode.Return, 60);
        Assert.Equal(new(7, 90), header.Transform.AnchoredPosition);
        m_Name.ForceDeactivateItem();
        Tick(60);
        Assert.Equal(new(7, -20), header.Transform.AnchoredPosition);

        // The page is closed in the middle of a word, or just after it.
        foreach (int frames in (int[])[0, 5])
        {
            m_Name.ForceActivateItem();
            Tick(40);
            if (frames > 0)
                m_Name.ForceDeactivateItem();
            Tick(frames);
            m_Form.SceneObject.IsActive = false;
            Assert.Equal(new(7, -20), header.Transform.AnchoredPosition);
            m_Form.SceneObject.IsActive = true;
            Tick(2);
        }
    }

    [Fact]
    public void Parts_of_the_page_move_along_with_the_form()
    {
        Canvas canvas = m_Form.View!.Canvas!;
        AnimateToTopOfKeyboard up = new SceneObject("shelf", m_Form.View.SceneObject).Add<AnimateToTopOfKeyboard>();
        AnimateToNormalizedY down = up.SceneObject.Add<AnimateToNormalizedY>();
        up.m_AnimationTarget = up.Transform;
        down.m_AnimationTarget = up.Transform;
        down.m_TargetY = -0.25f;
        (m_Form.m_AdditionalUpAnimation, m_Form.m_AdditionalDownAnimation) = (up, down);
        m_Name.ForceActivateItem();
        Tick(30);
        // Nothing covers the form yet.
        Assert.Equal(0, up.Transform.LocalPosition.Y);
        ScreenKeyboard.Pretend(300);
        Tick(30);
        Assert.Equal(300, canvas.ToScreen(up.Transform.Position).Y, 0.5f);
        m_Name.ForceDeactivateItem();
        Tick(60);
        Assert.Equal(-0.25f * canvas.Transform.Rect.Height, up.Transform.LocalPosition.Y, 0.5f);
    }

    [Fact]
    public void Whoever_thinks_about_the_next_word_costs_nothing()
    {
        m_Letter.m_GrowWithTextVertical = true;
        ScreenKeyboard.Pretend(300);
        m_Letter.ForceActivateItem();
        Type("Hello\nthere");
        Tick(120);
        AssertCostsNoMemory(() => Tick(60));
    }
}

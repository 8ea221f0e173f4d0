using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages.Accounts;

/// <summary>
/// A page with a form about the account. Fields and buttons stand below each other on its card, and what is beside the point in the
/// footer.
/// </summary>
sealed class AccountFormPage
{
    public const float Width = 780;

    readonly Workbench m_Bench;
    readonly SceneObject m_Page, m_Content;
    readonly PageCard m_Card;
    readonly AccountFormViewBase m_Parts;
    readonly List<AbstractFormItem> m_Items = [];

    /// <param name="parts">What the view finds its parts by, where that is more than other forms have.</param>
    public AccountFormPage(Workbench bench, SceneObject page, bool hasBack = true, bool hasClose = true, AccountFormViewBase? parts = null)
    {
        (m_Bench, m_Page) = (bench, page);
        PageViews.Open(page, AnimatedViewBase.TransitionType.Slide);
        m_Content = Author.Object("content", page);
        m_Content.Transform.Stretch();
        m_Card = PageCards.AddPage(bench, m_Content, Width, hasBack: hasBack, hasClose: hasClose);
        m_Parts = parts ?? Author.Add<AccountFormViewBase>(page);
        m_Parts.PrimaryVerticalLayoutGroup = m_Card.Body.Transform;
    }

    public Label Title => m_Card.Title!;
    public Button? Back => m_Card.Back;
    public Button? Close => m_Card.Close;

    /// <summary>The part of the page that places whatever is added to it from top to bottom.</summary>
    public SceneObject Body => m_Card.Body;

    public Label AddText() => PageTexts.AddText(Body).Align(TextAlignment.MiddleCenter);
    public FormInput AddName(bool isNeeded = true, SceneObject? to = null) => Keep(PageForms.AddName(m_Bench, to ?? Body, isNeeded));
    public FormEmailInput AddEmail(SceneObject? to = null) => Keep(PageForms.AddEmail(m_Bench, to ?? Body));

    /// <summary>Adds fields for whoever writes, side by side. An address needs more room than a name.</summary>
    public (FormInput Name, FormEmailInput Email) AddSender(SceneObject to)
    {
        SceneObject row = PageCards.AddRow(to);
        (FormInput name, FormEmailInput email) = (AddName(isNeeded: false, row), AddEmail(row));
        (name.Find<LayoutElement>()!.PreferredWidth, email.Find<LayoutElement>()!.PreferredWidth) = (300, 540);
        return (name, email);
    }

    /// <summary>Adds a field for a password, with an eye that shows what is written.</summary>
    public FormPasswordInput AddPassword() => Keep(PageForms.AddPassword(m_Bench, Body));

    public FormTextAreaInput AddTextArea(SceneObject? to = null) => Keep(PageForms.AddTextArea(m_Bench, to ?? Body));
    public (Button Button, Label Text) AddMain(SceneObject? to = null) => WithText(PageButtons.AddMain(m_Bench, to ?? Body));
    public (Button Button, Label Text) AddLink(SceneObject? to = null) => WithText(PageButtons.AddLink(m_Bench, to ?? Body));

    /// <summary>Adds a footer below everything else.</summary>
    public SceneObject AddFooter()
    {
        SceneObject footer = Author.Object("footer", Body);
        VerticalGroup column = Author.Add<VerticalGroup>(footer);
        (column.FillsWidth, column.Alignment) = (true, TextAlignment.UpperCenter);
        m_Parts.FooterArea = footer.Transform;
        return footer;
    }

    /// <summary>Adds a footer with one sentence, in which policy and terms are links. With a box, it has to be agreed to.</summary>
    public AccountTerms AddTerms(bool hasBox)
    {
        SceneObject footer = AddFooter();
        Toggle? box = hasBox ? PageFields.AddTickBox(m_Bench, footer) : null;
        Label title = box?.FindBelow<Label>() ?? PageTexts.AddSmall(footer).Align(TextAlignment.MiddleCenter);
        SceneObject row = AddSentence(footer);
        // Below the words beside the box.
        if (hasBox)
            (row.Find<HorizontalGroup>()!.Alignment, row.Find<HorizontalGroup>()!.Padding) = (TextAlignment.MiddleLeft, new(62, 0, 0, 0));
        (Button privacy, Label privacyText) = AddLink(row);
        Label and = PageTexts.AddSmall(row);
        (Button terms, Label termsText) = AddLink(row);
        return new(box, title, privacy, privacyText, and, terms, termsText);
    }

    /// <summary>Adds a row for words and links beside each other.</summary>
    public static SceneObject AddSentence(SceneObject parent)
    {
        SceneObject row = Author.Object("sentence", parent);
        HorizontalGroup group = Author.Add<HorizontalGroup>(row);
        (group.Spacing, group.Alignment) = (12, TextAlignment.MiddleCenter);
        return row;
    }

    /// <summary>
    /// Called when everything is on the page: Return then leads from field to field, and the page makes room for a keyboard on the screen.
    /// </summary>
    public FormInputNavigation Finish() => PageForms.Lead(m_Page, m_Content, [.. m_Items]);

    T Keep<T>(T item) where T : AbstractFormItem
    {
        m_Items.Add(item);
        return item;
    }

    static (Button, Label) WithText(Button button) => (button, button.FindBelow<Label>()!);
}

/// <summary>The parts of a sentence such as "By continuing, you agree to our [privacy policy] and [terms of use]".</summary>
readonly record struct AccountTerms(Toggle? Box, Label Title, Button Privacy, Label PrivacyText, Label And, Button Terms, Label TermsText);

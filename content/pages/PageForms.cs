using Content.App;
using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>Fields that belong to a form: each knows what may be entered, and shows when something else was.</summary>
static class PageForms
{
    const float Eye = 56;

    public static FormInput AddName(Workbench bench, SceneObject parent, bool isNeeded = true)
    {
        FormInput input = Dress(Author.Add<FormInput>(PageFields.AddField(bench, parent).SceneObject));
        input.m_UseDefaultInputValidation = isNeeded;
        return input;
    }

    public static FormEmailInput AddEmail(Workbench bench, SceneObject parent, FormEmailInput.PlaceHolderText placeholder = FormEmailInput.PlaceHolderText.Email)
    {
        FormEmailInput input = Dress(Author.Add<FormEmailInput>(PageFields.AddField(bench, parent).SceneObject));
        input.m_PlaceHolderTextTranslation = placeholder;
        return input;
    }

    /// <summary>Adds a field for a password, with an eye that shows what is written.</summary>
    public static FormPasswordInput AddPassword(Workbench bench, SceneObject parent)
    {
        SceneObject field = PageFields.AddField(bench, parent, roomAtEnd: Eye).SceneObject;
        FormPasswordInput input = Dress(Author.Add<FormPasswordInput>(field));
        SceneObject eye = Author.Object("eye", field);
        Author.Add<TouchShield>(eye);
        (eye.Transform.AnchorMin, eye.Transform.AnchorMax) = (new(1, 0.5f), new(1, 0.5f));
        (eye.Transform.AnchoredPosition, eye.Transform.Size) = (new(-42, 0), new(Eye, Eye));
        input.m_ShowSign = PageArt.Add(bench, eye, "eye-open", new(52, 34)).SceneObject;
        input.m_HideSign = PageArt.Add(bench, eye, "eye-shut", new(52, 34)).SceneObject;
        input.m_ShowPasswordButton = Author.Add<Button>(eye);
        DrawnLook look = PageButtons.AddLook(bench, eye, null, default);
        look.Focus!.Transform.Stretch(6);
        return input;
    }

    /// <param name="grows">With what is written, where the page has room for it. Otherwise the text moves in its field.</param>
    public static FormTextAreaInput AddTextArea(Workbench bench, SceneObject parent, float height = 132, bool grows = false)
    {
        InputField field = PageFields.AddField(bench, parent, height: height);
        FormTextAreaInput input = Dress(Author.Add<FormTextAreaInput>(field.SceneObject));
        input.m_LayoutElement = field.Find<LayoutElement>();
        input.m_GrowWithTextVertical = grows;
        input.m_RequiresInputForValidation = true;
        // Return begins a new line here.
        input.m_NavigateToNextItemOnEnter = false;
        return input;
    }

    public static DropDownFormItem AddChoice(Workbench bench, SceneObject parent)
    {
        DropDown choice = PageFields.AddDropDown(bench, parent);
        DropDownFormItem item = Author.Add<DropDownFormItem>(choice.SceneObject);
        item.m_Item = choice;
        return item;
    }

    /// <summary>Lets Return lead from one item of a form to the next, and the content make room for a keyboard on the screen.</summary>
    public static FormInputNavigation Lead(SceneObject form, SceneObject content, params ReadOnlySpan<AbstractFormItem> items)
    {
        FormInputNavigation way = Author.Add<FormInputNavigation>(form);
        way.m_ShiftContentContainer = content.Transform;
        // Places on it are measured from the top of the screen.
        content.Transform.Pivot = new(0.5f, 1);
        way.m_FormNavigationItems = new FormInputNavigation.FormFocusItem[items.Length];
        for (int i = 0; i < items.Length; i++)
            way.m_FormNavigationItems[i] = new(items[i], FormInputNavigation.KeyboardOpenAlignment.Top, 60);
        return way;
    }

    static T Dress<T>(T input) where T : AbstractFormInput
    {
        input.m_Item = input.Find<InputField>();
        input.m_TintGraphics = [input.SceneObject.Part(PageFields.Rim).Find<Graphic>()];
        (input.m_CaretColor, input.m_SelectionColor) = (PageArt.Brick, PageArt.Sea.WithAlpha(0.3f));
        (input.m_InputFieldDefaultColor, input.m_InputFieldErrorColor) = (PageArt.Ink, PageArt.Wrong);
        (input.m_PlaceholderDefaultColor, input.m_PlaceholderErrorColor) = (PageFields.Faint, PageArt.Wrong);
        input.m_TintGraphicsDefaultColor = Color.Clear;
        input.m_TintGraphicsFocusColor = PageArt.Sea;
        input.m_TintGraphicsErrorColor = PageArt.Brick;
        return input;
    }
}

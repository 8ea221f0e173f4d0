using Stagehand.UI;

namespace DezoStore;

/// <summary>A text of several lines, in a field that can grow with it.</summary>
public sealed partial class FormTextAreaInput : AbstractFormInput
{
    /// <summary>The height of the room in which texts are measured. No text is as high.</summary>
    const float LargeTextFieldHeight = 10000;

    /// <summary>Whether something has to be entered.</summary>
    [SceneData] internal bool m_RequiresInputForValidation;
    [SceneData] internal LayoutElement? m_LayoutElement;
    [SceneData] internal bool m_GrowWithTextVertical;
    float m_InitialMinimumHeight;
    float m_TextPadding;
    string m_PreviousText = "";
    Transform? m_TextRecttransform;

    public override float GetInputHeight() => m_GrowWithTextVertical ? m_InitialMinimumHeight : base.GetInputHeight();

    public override void Repaint() { }

    public void ResizeLayoutBasedOnText()
    {
        if (!m_GrowWithTextVertical || InputField?.Label is not { } label || m_TextRecttransform is null || m_LayoutElement.OrNull() is not { } room)
            return;
        float height = TextSizeUtil.GetTextHeight(InputText, label, new(m_TextRecttransform.Rect.Width, LargeTextFieldHeight));
        room.MinHeight = Math.Max(m_InitialMinimumHeight, height + m_TextPadding);
        if (InputText != m_PreviousText)
            RequestKeyboardShiftReposition = true;
        m_PreviousText = InputText;
    }

    protected override bool ValidateInput(string text) => !m_RequiresInputForValidation || text.Length > 0;

    protected override void Wake()
    {
        base.Wake();
        m_InitialMinimumHeight = m_LayoutElement.OrNull()?.MinHeight ?? 0;
        m_TextRecttransform = InputField?.Label?.Transform;
        m_TextPadding = InputField is { Label: { } label } field ? InsetOf(label.Transform, field.Transform) : 0;
    }

    protected override void Update()
    {
        if (InputField is { IsFocused: true })
            ResizeLayoutBasedOnText();
        base.Update();
    }

    /// <summary>How much smaller in height the text's rectangle is than the field, through all that lies between them.</summary>
    static float InsetOf(Transform text, Transform field)
    {
        float inset = 0;
        for (Transform? at = text; at is not null && at != field; at = at.Parent)
            inset -= at.SizeDelta.Y;
        return inset;
    }
}

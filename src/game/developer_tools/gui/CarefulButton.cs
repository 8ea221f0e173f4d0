namespace DezoDebug;

/// <summary>A button for what nobody can undo. It asks first.</summary>
public sealed class CarefulButton(string question)
{
    bool m_IsAsking;

    /// <summary>Shows the button, and answers whether somebody has pressed it and said yes.</summary>
    public bool Draw(string text, float width = 0, GuiStyle? style = null)
    {
        if (!m_IsAsking)
        {
            m_IsAsking = Gui.Button(text, width, style);
            return false;
        }
        using (Gui.Column())
        {
            // The question stands where the button was, so that a second tap does nothing.
            Gui.Label(question, style: new(Gui.Skin.Label) { FixedHeight = style?.FixedHeight ?? 0 });
            using (Gui.Row())
            {
                bool isNo = Gui.Button("No", 140), isYes = Gui.Button("Yes", 140);
                m_IsAsking = !isNo && !isYes;
                return isYes;
            }
        }
    }
}

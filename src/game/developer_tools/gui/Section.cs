namespace DezoDebug;

/// <summary>A part of a page that shows only its name until that is pressed.</summary>
public sealed class Section(string name)
{
    bool m_IsOpen;

    public void Draw(GuiStyle button, Action content)
    {
        Gui.Space(10);
        using (Gui.Box())
        {
            using (Gui.Row())
            {
                m_IsOpen = Gui.Toggle(m_IsOpen ? name : $"Show {name}", m_IsOpen, style: button);
                Gui.FlexibleSpace();
            }
            if (!m_IsOpen)
                return;
            using (Gui.Row())
            using (Gui.Indent(25))
            using (Gui.Column())
                content();
        }
    }
}

/*
 * Opens the panel for a test with a PanelReader as its board, set before the first Tick so that
 * this frame is already read.
 */
using DezoDebug;

namespace Tests.DeveloperTools;

/// <summary>The panel over an empty stage.</summary>
public abstract class PanelSession : TestSession
{
    protected PanelSession(GraphicsDevice? graphics = null, string? dataFolder = null) : base(graphics, dataFolder: dataFolder) => Open();

    protected DevUI Panel => DevUI.Instance;
    private protected PanelReader Reader { get; } = new();

    void Open()
    {
        DevUI.CreateDevUI();
        Panel.Board = Reader;
        Tick();
    }

    protected void Press(string text, string? entry = null) => Reader.Press(text, () => Tick(), entry);

    protected void OpenPage(string name)
    {
        Panel.Show();
        Tick();
        // The list of pages carries the current page's name, so that is the text to press.
        if (Panel.Pages[Panel.CurrentPageIndex].Name != name)
            Press(Panel.Pages[Panel.CurrentPageIndex].Name, name);
        Tick();
    }
}

namespace DezoDebug;

/// <summary>A window that is switched on and off on the panel's page "External".</summary>
public abstract class ClientWindow : TouchedWindow
{
    const float CloseButton = 20;

    public DevUI.DebugOnGUIClient? DebugGUIClient { get; private set; }

    protected sealed override bool IsOpen => DebugGUIClient?.IsEnabled == true;

    /// <summary>What the window is called on the page "External".</summary>
    protected abstract string ClientName { get; }
    protected abstract string Title { get; }

    /// <summary>Moves a window back into the screen, as large as it is.</summary>
    public static Rect ClampToScreen(Rect rect, float scale)
    {
        Vector2 room = new Vector2(Session.Current.Picture.Width, Session.Current.Picture.Height) / scale - rect.Size;
        return new(Vector2.Max(Vector2.Min(rect.Min, room), Vector2.Zero), rect.Size);
    }

    public void OnDebugGUI()
    {
        DrawWindow(Title, DrawAll);
        WindowRect = ClampToScreen(WindowRect, Panel.Scale);
    }

    protected abstract void DrawContents();

    protected override void Start()
    {
        DebugGUIClient = DevUI.AddDebugOnGUI(ClientName, this, OnDebugGUI, silent: true);
        DebugGUIClient?.OnEnabledDidChange += client =>
        {
            if (!client.IsEnabled)
                UncoverTouches();
        };
    }

    void DrawAll()
    {
        if (Gui.Button("X", new Rect(WindowRect.Width - CloseButton, 0, CloseButton, CloseButton), Gui.Skin.Label))
            DebugGUIClient?.IsEnabled = false;
        DrawContents();
    }
}

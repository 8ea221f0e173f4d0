namespace DezoDebug;

/// <summary>The developers' panel, hidden behind a held corner.</summary>
public sealed partial class DevUI : Component
{
    static readonly PerSession<DevUI?> s_Current = new();

    public enum DevUIState { Hidden, Button, Visible, Minimized }

    public static DevUI? Current { get => s_Current.Value.OrNull(); private set => s_Current.Value = value; }

    public static DevUI Instance => Current ?? Create();

    /// <summary>Makes the panel, so that it hears what the others have to say.</summary>
    public static void CreateDevUI() => _ = Instance;

    public DevUIState State { get; set; }
    public List<DevUIPage> Pages { get; } = [];
    public List<DebugOnGUIClient> Clients { get; } = [];

    /// <summary>Adds a page, for as long as the object lives that it belongs to.</summary>
    /// <returns>None when there is no panel, or when the page is only for other builds.</returns>
    public static DevUIPage? AddPage(string pageName, EngineObject context, DrawPage onDrawPage, PostDrawPage? onPostDrawPage = null, bool silent = false, bool availableInRelease = true)
    {
        if (Current is not { } panel || !availableInRelease)
            return null;
        DevUIPage page = new(pageName, context, onDrawPage, onPostDrawPage);
        panel.AddPage(page, silent);
        return page;
    }

    /// <summary>Adds a window over the game.</summary>
    public static DebugOnGUIClient? AddDebugOnGUI(string name, EngineObject context, DebugOnGUI onDebugGUI, bool silent = false, bool availableInRelease = true)
    {
        if (Current is not { } panel || !availableInRelease)
            return null;
        DebugOnGUIClient client = new(name, context, onDebugGUI);
        panel.AddDebugClient(client, silent);
        return client;
    }

    public void AddPage(DevUIPage page, bool silent) => Pages.Add(page);
    public void AddDebugClient(DebugOnGUIClient client, bool silent) => Clients.Add(client);

    public void Show() => State = DevUIState.Visible;
    public void Hide() => State = DevUIState.Hidden;

    /// <summary>What is logged with the returned object as context belongs to the group.</summary>
    public SceneObject AddConsoleMessageGroup(string name, int order) => new($"AutoGroupContext-{name}", SceneObject);

    protected override void Wake() => Current = this;

    static DevUI Create()
    {
        SceneObject home = new(nameof(DevUI));
        home.KeepAcrossLoads();
        return home.Add<DevUI>();
    }
}

namespace DezoDebug;

// What the panel shows, and the windows over the game: who adds them, and when they go.
public sealed partial class DevUI
{
    Popup? m_PagesPopup;

    /// <summary>The panel's pages, in the order in which they came.</summary>
    public List<DevUIPage> Pages { get; } = [];
    public List<DebugOnGUIClient> Clients { get; } = [];

    /// <summary>The index of the first page that can go. The panel's own pages come before it, and stay.</summary>
    public int FirstRemovablePageIndex { get; private set; }

    /// <summary>The list in which a page is chosen.</summary>
    public Popup PagesPopup => m_PagesPopup ??= Popup.Create(new(0, 0, 300, ButtonStyle.FixedHeight), "", PageNames, ButtonStyle);

    public int CurrentPageIndex { get => PagesPopup.SelectedIndex; set => PagesPopup.SelectedIndex = value; }

    string[] PageNames => [.. Pages.Select(static page => page.Name)];

    /// <summary>Adds a page, for as long as the object lives that it belongs to.</summary>
    /// <returns>None when there is no panel, or when the page is only for other builds.</returns>
    public static DevUIPage? AddPage(string pageName, EngineObject context, DrawPage onDrawPage, PostDrawPage? onPostDrawPage = null,
        bool silent = false, bool availableInRelease = true) =>
        Add(new DevUIPage(pageName, context, onDrawPage, onPostDrawPage), silent, availableInRelease);

    /// <summary>Adds a page about several objects, such as <see cref="DefaultDrawGroupPage"/>.</summary>
    public static DevUIPage? AddGroupPage(string pageName, List<SceneObject> contexts, DrawPage onDrawPage, PostDrawPage? onPostDrawPage = null,
        bool silent = false, bool availableInRelease = true) =>
        Add(new DevUIPage(pageName, contexts, onDrawPage, onPostDrawPage), silent, availableInRelease);

    /// <summary>Adds a window over the game. It is switched on and off on the page "External".</summary>
    public static DebugOnGUIClient? AddDebugOnGUI(string name, EngineObject context, DebugOnGUI onDebugGUI,
        bool silent = false, bool availableInRelease = true)
    {
        if (Current is not { } panel || !availableInRelease)
            return null;
        DebugOnGUIClient client = new(name, context, onDebugGUI);
        panel.AddDebugClient(client, silent);
        return client;
    }

    public void AddPage(DevUIPage page, bool silent)
    {
        Pages.Add(page);
        RebuildPageNames();
        if (silent)
            return;
        if (page.ContextObject.Exists())
            Log.Info($"DevUI: Added Page: {page.Name}", page.ContextObject);
        else if (page.ContextGroup is { } group)
            Log.Info($"DevUI: Added Group Page: {page.Name} ({group.Count} items)", group.FirstOrDefault());
    }

    public void RemovePage(int pageIndex)
    {
        DevUIPage page = Pages[pageIndex];
        if (CurrentPageIndex >= pageIndex)
            CurrentPageIndex = Math.Max(0, Pages.Count - 2);
        Log.Warning($"DevUI: Removed Page: {page.Name}", page.ContextObject, isUsual: true);
        Pages.RemoveAt(pageIndex);
        RebuildPageNames();
    }

    public void AddDebugClient(DebugOnGUIClient client, bool silent)
    {
        Clients.Add(client);
        if (!silent)
            Log.Info($"DevUI: Added Client: {client.Name}", client.ContextObject);
    }

    public void RemoveClient(int clientIndex)
    {
        Log.Warning($"DevUI: Removed Client: {Clients[clientIndex].Name}", Clients[clientIndex].ContextObject, isUsual: true);
        Clients.RemoveAt(clientIndex);
    }

    bool HasEnabledClient
    {
        get
        {
            foreach (DebugOnGUIClient client in Clients)
            {
                if (client.IsEnabled)
                    return true;
            }
            return false;
        }
    }

    static DevUIPage? Add(DevUIPage page, bool silent, bool availableInRelease)
    {
        if (Current is not { } panel || !availableInRelease)
            return null;
        panel.AddPage(page, silent);
        return page;
    }

    void AddOwnPages()
    {
        AddPage(new("Settings", this, DrawDevUISettingsPage), silent: true);
        AddPage(new("External", this, DrawDevUIClientsPage), silent: true);
        AddPage(new(ConsolePage, this, DrawDevUIConsolePage), silent: true);
        FirstRemovablePageIndex = Pages.Count;
    }

    void RebuildPageNames() => PagesPopup.ListContent = PageNames;

    void RemoveLostPages()
    {
        for (int i = Pages.Count - 1; i >= FirstRemovablePageIndex; i--)
        {
            if (Pages[i].IsInvalid)
                RemovePage(i);
        }
    }

    void RemoveLostClients()
    {
        for (int i = Clients.Count - 1; i >= 0; i--)
        {
            if (Clients[i].OnDebugGUI is null || !Clients[i].ContextObject.Exists())
                RemoveClient(i);
        }
    }

    void DrawClients()
    {
        for (int i = Clients.Count - 1; i >= 0; i--)
        {
            DebugOnGUIClient client = Clients[i];
            if (client is { IsEnabled: true, OnDebugGUI: { } draw })
                Gui.Guard(() => draw(), client.ContextObject);
        }
    }
}

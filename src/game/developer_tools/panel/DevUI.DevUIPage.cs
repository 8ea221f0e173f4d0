namespace DezoDebug;

public sealed partial class DevUI
{
    /// <summary>Draws a page with <see cref="Gui"/>, once in each frame in which it is seen.</summary>
    public delegate void DrawPage(DevUIPage page);
    public delegate void PostDrawPage(DevUIPage page);
    public delegate void DebugOnGUI();

    /// <summary>A page of the panel, which shows one at a time. It goes when the object does that it belongs to.</summary>
    public sealed class DevUIPage(string name, EngineObject? contextObject, DrawPage? onPageDraw, PostDrawPage? onPostPageDraw = null)
    {
        public DevUIPage(string name, List<SceneObject> contextGroup, DrawPage? onPageDraw, PostDrawPage? onPostPageDraw = null)
            : this(name, (EngineObject?)null, onPageDraw, onPostPageDraw) => ContextGroup = contextGroup;

        public EngineObject? ContextObject { get; } = contextObject;
        public List<SceneObject>? ContextGroup { get; }
        public string Name { get; set; } = name;
        public DrawPage? OnPageDraw { get; set; } = onPageDraw;

        /// <summary>Draws what has to lie over the page.</summary>
        public PostDrawPage? OnPostPageDraw { get; set; } = onPostPageDraw;

        /// <summary>How far it has been scrolled.</summary>
        public Vector2 Scroller;

        /// <summary>Where the page was last drawn, in the panel's units from the upper left corner of the screen.</summary>
        public Rect LastRect { get; internal set; }

        public bool IsInvalid => OnPageDraw is null || (!ContextObject.Exists() && ContextGroup is null);
    }

    /// <summary>A window of its own over the game, switched on and off on the page "External".</summary>
    public sealed class DebugOnGUIClient(string name, EngineObject? contextObject, DebugOnGUI? onDebugGUI)
    {
        public event Action<DebugOnGUIClient>? OnEnabledDidChange;

        public string Name { get; set; } = name;
        public DebugOnGUI? OnDebugGUI { get; set; } = onDebugGUI;
        public EngineObject? ContextObject { get; } = contextObject;

        public bool IsEnabled
        {
            get;
            set
            {
                if (field == value)
                    return;
                field = value;
                Log.GuardEach(OnEnabledDidChange, handler => handler(this));
            }
        }
    }
}

using Stagehand.UI;

namespace DezoCore.EventSystems;

/// <summary>Sees to it that the canvases of all scenes are given fingers and keys, from the first scene on.</summary>
public static class EventSystemProvider
{
    static readonly PerSession<EventSystem?> s_EventSystem = new();

    /// <summary>The game's event system; there is always one. Content can bring its own, as the named resource "EventSystem".</summary>
    public static EventSystem EventSystem
    {
        get
        {
            EventSystem system = s_EventSystem.Value.OrNull() ?? CopyFromContent() ?? Make();
            system.SceneObject.KeepAcrossLoads();
            return s_EventSystem.Value = system;
        }
    }

    public static void InitializeOnLoad() => _ = EventSystem;

    static EventSystem? CopyFromContent() => NamedResources.Load<SceneObject>(nameof(EventSystem))?.Copy().FindBelow<EventSystem>(includeInactive: true);

    static EventSystem Make()
    {
        SceneObject holder = new(nameof(EventSystem));
        holder.Add<PointerInput>();
        holder.Add<FocusKeys>();
        return holder.Add<EventSystem>();
    }
}

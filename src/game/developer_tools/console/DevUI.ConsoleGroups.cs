using System.Text.Json;
using DezoUtils;

namespace DezoDebug;

// Who logs belongs to a group, and each group has a level from which on its messages are shown over the game.
public sealed partial class DevUI
{
    public const string PrefKeyConsoleMessageGroups = "DevUI.ConsoleMessageGroups";

    readonly HashSet<LogModule> m_Modules = [];

    /// <summary>The groups of messages, in their order. The first is for messages that no other one claims.</summary>
    public List<ConsoleMessageGroup> ConsoleMessageGroups { get; } = [];

    /// <summary>The lists in which the level of each group is chosen, by its name.</summary>
    public Dictionary<string, Popup> ToastGroupPopups { get; } = [];

    /// <summary>
    /// Adds a group. What is logged with the returned object as context belongs to it; a <see cref="LogModule"/> has a group without
    /// asking.
    /// </summary>
    public SceneObject AddConsoleMessageGroup(string name, int order)
    {
        SceneObject context = new($"AutoGroupContext-{name}", SceneObject);
        AddConsoleMessageGroup(name, context, order);
        return context;
    }

    /// <summary>Adds the context to the group of that name. One that is there keeps its order.</summary>
    public void AddConsoleMessageGroup(string name, object? context, int order)
    {
        ConsoleMessageGroup? group = ConsoleMessageGroups.Find(group => group.Name == name);
        if (group is null)
            AddConsoleMessageGroup(group = new() { Name = name, Order = order });
        if (context.Exists() && group != ConsoleMessageGroups[0])
            group.AddContext(context);
    }

    public void AddConsoleMessageGroup(ConsoleMessageGroup group)
    {
        if (ConsoleMessageGroups.Exists(other => other.Name == group.Name))
            return;
        ConsoleMessageGroups.Add(group);
        ConsoleMessageGroups.Sort(static (a, b) => (a.Order, a.Name).CompareTo((b.Order, b.Name)));
        Popup popup = Popup.Create<ConsoleMessageLevel>(new(0, 0, 100, ButtonStyle.FixedHeight), "", ButtonStyle);
        popup.SelectedIndex = (int)group.ToastLevel;
        popup.OnSelectionDidChange = (_, level) =>
        {
            group.ToastLevel = (ConsoleMessageLevel)level;
            SaveConsoleMessageGroups();
        };
        ToastGroupPopups[group.Name] = popup;
    }

    /// <summary>Saves the levels of all groups, whenever one is chosen. Before that nothing is saved, so that the game begins sooner.</summary>
    public void SaveConsoleMessageGroups() =>
        Preferences.SetText(PrefKeyConsoleMessageGroups, JsonConvert.SerializeObject(new SerializableConsoleMessageGroups(ConsoleMessageGroups)));

    public void LoadConsoleMessageGroups()
    {
        if (!Preferences.Has(PrefKeyConsoleMessageGroups))
            return;
        try
        {
            string saved = Preferences.GetText(PrefKeyConsoleMessageGroups);
            foreach (ConsoleMessageGroup? group in JsonConvert.DeserializeObject<SerializableConsoleMessageGroups>(saved).Groups ?? [])
            {
                if (!string.IsNullOrEmpty(group?.Name) && Enum.IsDefined(group.ToastLevel))
                    AddConsoleMessageGroup(group);
            }
        }
        catch (JsonException)
        {
            // Levels that can't be read are chosen anew.
        }
    }

    /// <summary>Forgets the levels that were kept. The groups of this run stay as they are.</summary>
    public void EraseConsoleMessageGroups() => Preferences.Delete(PrefKeyConsoleMessageGroups);

    /// <summary>Whether one of the message's groups wants it shown, or the first group when it has none.</summary>
    public bool IsToastable(in ConsoleMessage message)
    {
        ConsoleMessageLevel level = ConvertLogType(message.LogType);
        object? context = message.Context;
        bool isClaimed = false;
        for (int i = 1; i < ConsoleMessageGroups.Count; i++)
        {
            ConsoleMessageGroup group = ConsoleMessageGroups[i];
            if (!(context is not null && group.IncludesContext(context)) && !(message.Module is { } module && group.IncludesContext(module)))
                continue;
            if (group.ToastLevel >= level)
                return true;
            isClaimed = true;
        }
        return !isClaimed && ConsoleMessageGroups.Count > 0 && ConsoleMessageGroups[0].ToastLevel >= level;
    }

    void AddDefaultGroups()
    {
        AddConsoleMessageGroup("Ungrouped", null, int.MinValue);
        AddConsoleMessageGroup(nameof(DevUI), this, int.MinValue + 1);
        foreach (LogModule module in LogModules.All)
        {
            m_Modules.Add(module);
            AddConsoleMessageGroup(module.Name, module, module.Order);
        }
    }
}

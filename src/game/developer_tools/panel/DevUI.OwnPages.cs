/*
 * Draws the panel's settings, the switches of its on-screen clients, and a table for a group of
 * objects. AddOwnPages registers the first two, while DefaultDrawGroupPage is for callers of
 * AddGroupPage. The popups hold their own choice, which properties such as Scale read from them,
 * so drawing one is enough to apply it. Sliders and toggles return a value instead, which is
 * written back in the same draw.
 */
namespace DezoDebug;

// The pages "Settings" and "External", and one that others can use for lists of objects.
public sealed partial class DevUI
{
    const float CaptionWidth = 200;

    /// <summary>What the build says of itself, for <see cref="DrawDevUICloudBuildPage"/>.</summary>
    public string CloudBuildInfo { get; set; } = "";

    public void DrawDevUICloudBuildPage(DevUIPage page) => Gui.Label(CloudBuildInfo);

    /// <summary>Shows the page's objects, and switches them on and off.</summary>
    public static void DefaultDrawGroupPage(DevUIPage page)
    {
        if (page.ContextGroup is not { } group)
        {
            Gui.Label("Invalid page group; list of objects destroyed.");
            return;
        }
        if (group.Count == 0)
        {
            Gui.Label("No objects in page group.");
            return;
        }
        using (Gui.Row())
        {
            Gui.Label("On", 32);
            Gui.Label($"Name ({group.Count} total objects)", 250);
            Gui.Label("Position", 200);
            Gui.Label("Layer", 120);
        }
        // Goes through a copy, since switching an object can run code that changes the list.
        // Objects that are gone but still listed get no row, though the total above counts them.
        foreach (SceneObject item in group.ToArray())
        {
            if (item.Exists())
                DrawGroupRow(item);
        }
    }

    static void DrawGroupRow(SceneObject item)
    {
        // Grey follows the whole tree, while the "x" is the object's own switch. An object under
        // an inactive parent can therefore show "x" and still be grey.
        using (Gui.Tint(item.IsActiveInTree ? Color.White : new(0.5f, 0.5f, 0.5f)))
        using (Gui.Row())
        {
            if (Gui.Toggle(item.IsActive ? "x" : " ", item.IsActive, 32) != item.IsActive)
                item.IsActive = !item.IsActive;
            Vector3 at = item.Transform.Position;
            bool wasOn = Current?.DebugCameraTarget == item.Transform;
            bool isOn = Gui.Line(item.Name, wasOn, 250);
            Gui.Label(FormattableString.Invariant($"{at.X:F2}, {at.Y:F2}, {at.Z:F2}"), 200);
            Gui.Label($"{item.Layer}", 120);
            // Acts only on a change. Without this check, each row that is not selected would clear
            // the target in every draw.
            if (isOn != wasOn)
                LookAt(isOn ? item.Transform : null);
        }
    }

    void DrawDevUISettingsPage(DevUIPage page)
    {
        DrawChoice("GUI Scale:", ScalePopup);
        using (Gui.Row())
        {
            Gui.Label($"Max Console Messages ({MaxConsoleMessages}):", CaptionWidth + 60);
            // Rounded first, because the cast alone would cut 99.6 down to 99.
            MaxConsoleMessages = (int)MathF.Round(Gui.Slider(MaxConsoleMessages, 10, 5000, 300));
        }
        DrawChoice("Window Docking:", WindowDockPopup);
        using (Gui.Box())
        {
            Gui.Label("Show Toast Message Groups:");
            using (Gui.Row())
            {
                using (Gui.Indent(50))
                {
                    foreach (ConsoleMessageGroup group in ConsoleMessageGroups)
                        DrawChoice(group.Name, ToastGroupPopups[group.Name]);
                }
                if (Gui.Button("Erase\nSaved\nSettings"))
                    EraseConsoleMessageGroups();
            }
        }
    }

    static void DrawChoice(string caption, Popup popup)
    {
        using (Gui.Row())
        {
            Gui.Label(caption, CaptionWidth);
            popup.Draw();
        }
    }

    void DrawDevUIClientsPage(DevUIPage page)
    {
        if (Clients.Count == 0)
            Gui.Label("No on-screen clients have been added.");
        // Copied because setting IsEnabled raises an event, whose handlers may add or remove
        // clients. The setter ignores an equal value, so the assignment in each draw raises the
        // event only on a real switch.
        foreach (DebugOnGUIClient client in Clients.ToArray())
        {
            using (Gui.Tint(client.IsEnabled ? new(0.4f, 1, 0.4f) : new(1, 0.5f, 0.5f)))
                client.IsEnabled = Gui.Toggle(client.Name, client.IsEnabled, 300);
        }
    }
}

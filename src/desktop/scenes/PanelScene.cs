using DezoDebug;

namespace Desktop.Scenes;

/// <summary>The developers' panel, open from the start, with its windows over toys that can be played with below.</summary>
static class PanelScene
{
    public static void Open()
    {
        DeveloperScenes.OpenScene("workshop", "Animals");
        DezoCore.EventSystems.EventSystemProvider.InitializeOnLoad();
        DevUI.CreateDevUI();
        DeveloperPages.Init();
        DevUI.Instance.Show();
        Graph graph = new SceneObject("waves").Add<Graph>();
        graph.AddSeries("sine", static () => MathF.Sin(Clock.Now * 3));
        graph.AddSeries("steps", static () => MathF.Round(MathF.Cos(Clock.Now) * 3) / 4, GraphStyle.Bar);
        // Below the panel, whatever shape the window has.
        Vector2 room = new Vector2(DeviceProfile.Current.Screen.Width, DeviceProfile.Current.Screen.Height) / DevUI.Instance.Scale;
        graph.GuiRect = new(room * new Vector2(0.27f, 0.7f), room * new Vector2(0.47f, 0.175f));
    }
}

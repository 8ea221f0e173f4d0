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
        graph.GuiRect = new(340, 560, 600, 140);
    }
}

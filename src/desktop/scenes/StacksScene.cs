using DezoPlayset.Sockets;

namespace Desktop.Scenes;

/// <summary>Toys to be stacked, food, and a plate that eats it. They are an ordinary playset, with nothing else in it.</summary>
public static class StacksScene
{
    public static void Open()
    {
        DeveloperScenes.OpenContent("workshop", "workshop-scenes");
        new StartPlan { FirstScene = "content/workshop/Stacks.scene" }.Run();
        SnappingSocketHintRenderer.IsEnabled = true;
    }
}

using DezoPlayset.Sockets;

namespace Desktop.Scenes;

/// <summary>Toys to be stacked, food, and a plate that eats it. They are an ordinary playset, with nothing else in it.</summary>
public static class StacksScene
{
    public static void Open()
    {
        DeveloperScenes.OpenScene("workshop", "Stacks");
        SnappingSocketHintRenderer.IsEnabled = true;
    }
}

namespace Desktop.Scenes;

/// <summary>Every animal twice: sitting, and standing below. They can be carried, dropped and seated as in an ordinary playset.</summary>
public static class AnimalsScene
{
    public static void Open()
    {
        DeveloperScenes.OpenContent("workshop", "workshop-scenes");
        new StartPlan { FirstScene = "content/workshop/Animals.scene" }.Run();
    }
}

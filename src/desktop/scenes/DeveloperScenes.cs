namespace Desktop.Scenes;

/// <summary>
/// Scenes in which one thing can be seen and tried alone, with <c>./play --scene NAME</c>. Another one is a line here.
/// </summary>
static class DeveloperScenes
{
    public static readonly IReadOnlyDictionary<string, Action> All = new Dictionary<string, Action>
    {
        ["controls"] = static () => ControlsScene.Open(),
        ["effects"] = static () => EffectsScene.Open(),
        ["intro"] = static () => IntroScene.Open(),
        ["layout"] = static () => LayoutScene.Open(),
        ["places"] = static () => PlacesScene.Open(),
        ["pebbles"] = static () => PebblesScene.Open(),
    };
}

namespace DezoCore.Scenes;

/// <summary>A scene by the GUID of its asset. Equal GUIDs are the same scene; the default names none.</summary>
public record struct SceneReference(string? Guid)
{
    public readonly string? ScenePath => Guid;
}

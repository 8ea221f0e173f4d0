namespace Stagehand;

/// <summary>
/// Marks what belongs to scene data: fields that are stored with a scene, loaded and copied with it. On a record or a
/// small class it says that its marked fields travel as part of whoever holds it. The class must be partial.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SceneDataAttribute : Attribute;

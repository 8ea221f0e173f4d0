namespace Stagehand;

/// <summary>
/// Marks what belongs to scene data: it is stored with a scene, loaded and copied with it, and nothing else is. The class
/// must be partial; the code that does it is generated, so marking a field is all there is to do.
/// <list type="bullet">
/// <item>On fields and settable properties of components and data assets.</item>
/// <item>On a small class or struct: its marked members travel as part of whoever holds it, and one held as a base class
/// or interface keeps its own type. The parameters of a record struct need no marks of their own.</item>
/// </list>
/// Fields that content sets are internal, so that the builders in content/ reach them by name. One that isn't nullable has to
/// be set there: it needs no value in the class, and storing it empty is refused.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class SceneDataAttribute : Attribute;

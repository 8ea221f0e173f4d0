namespace Stagehand;

// How a component finds what it works with. The property is partial, and the generator writes the rest of it:
//
//     [SceneData] public partial Floorer? Floorer { get; set; }                   an author names it, or there is none
//     [SceneData, FindAbove] public partial Rotatable? Rotatable { get; set; }    an author names it, or it is the nearest above
//     [Find] public partial Grabbable? Grabbable { get; }                         always the one beside it
//
// What is gone counts as none. What was found is kept until it is gone; a copy finds its own.

/// <summary>Finds what the property refers to on the component's own object, unless it is set.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAttribute : Attribute;

/// <summary>
/// Finds what the property refers to on the component's own object at the first look and never again, unless it is set. For what is asked
/// in every frame.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindOnceAttribute : Attribute;

/// <summary>Finds what the property refers to on the component's object or the nearest above it, unless it is set.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAboveAttribute : Attribute;

/// <summary>Finds what the property refers to on the component's object or below it, but on none that is switched off, unless it is set.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindBelowAttribute : Attribute;

/// <summary>Finds what the property refers to on the component's object or below it, switched off or not, unless it is set.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAnyBelowAttribute : Attribute;

/// <summary>Lets the property refer to the "Main" of its class, whichever that is at the moment, unless it is set.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindMainAttribute : Attribute;

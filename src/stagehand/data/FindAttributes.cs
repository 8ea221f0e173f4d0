namespace Stagehand;

// What a component works with. The property is partial, and the generator writes the rest of it:
//
//     [SceneData] public partial Floorer? Floorer { get; set; }                   an author names it, or there is none
//     [SceneData, FindAbove] public partial Rotatable? Rotatable { get; set; }    an author names it, or it is the nearest above
//     [Find] public partial Grabbable? Grabbable { get; }                         always the one beside it
//
// What is gone counts as none. What was found is kept until it is gone; a copy finds its own.

/// <summary>Unless it is set: the one on the component's own object.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAttribute : Attribute;

/// <summary>Unless it is set: the one that was on the component's own object at the first look. For what is asked in every frame.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindOnceAttribute : Attribute;

/// <summary>Unless it is set: the nearest on the component's object or above it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAboveAttribute : Attribute;

/// <summary>Unless it is set: the first on the component's object or below it, but none that is switched off.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindBelowAttribute : Attribute;

/// <summary>Unless it is set: the first on the component's object or below it, switched off or not.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindAnyBelowAttribute : Attribute;

/// <summary>Unless it is set: the one that its class calls "Main" at the moment.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class FindMainAttribute : Attribute;

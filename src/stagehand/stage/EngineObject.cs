using System.Diagnostics.CodeAnalysis;

namespace Stagehand;

/// <summary>
/// Whatever the engine can destroy or release while somebody still holds it: scene objects, components, meshes, data assets.
/// Once gone it counts as none; ask with <see cref="EngineObjectExtensions.OrNull{T}"/>.
/// </summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    /// <summary>True for good once the object has been destroyed; its fields can still be read.</summary>
    public bool IsGone { get; private protected set; }

    public override string ToString() => IsGone ? $"{Name} ({GetType().Name}, gone)" : $"{Name} ({GetType().Name})";
}

public static class EngineObjectExtensions
{
    /// <summary>
    /// The object, or null when there is none or it is gone; also for objects held as an interface:
    /// <c>target.OrNull()?.Grab()</c>.
    /// </summary>
    public static T? OrNull<T>(this T? held) where T : class => held is EngineObject { IsGone: true } ? null : held;

    /// <summary>The same question without using the answer.</summary>
    public static bool Exists<T>([NotNullWhen(true)] this T? held) where T : class => held is not (null or EngineObject { IsGone: true });
}

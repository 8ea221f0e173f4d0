using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Stagehand;

/// <summary>
/// Has the runtime compile what a class needs first, while its scene is still being read in the background. Otherwise that
/// happens when the objects wake, in one frame, and takes longer than everything else about a scene.
/// </summary>
static class TypePreparation
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, bool> s_Done = new();

    public static void Prepare(IEnumerable<Type> types)
    {
        RuntimeHelpers.RunClassConstructor(typeof(Codecs).TypeHandle);
        Parallel.ForEach(types.Distinct().Where(static type => s_Done.TryAdd(type, true)), Prepare);
    }

    static void Prepare(Type type)
    {
        if (type.IsAssignableTo(typeof(Component)))
            ComponentType.Of(type);
        for (Type? at = type; at is not null && at.Assembly != typeof(object).Assembly && !at.IsGenericType; at = at.BaseType)
        {
            foreach (ConstructorInfo constructor in at.GetConstructors(Own))
                RuntimeHelpers.PrepareMethod(constructor.MethodHandle);
            foreach (MethodInfo method in at.GetMethods(Own))
            {
                // What overrides a method of the engine is what the engine will call.
                if (method.IsVirtual && !method.IsAbstract && method.GetBaseDefinition().DeclaringType?.Assembly == typeof(Component).Assembly)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
            if (at.GetNestedType("SceneDataCodecs", BindingFlags.NonPublic) is { } codecs)
                RuntimeHelpers.RunClassConstructor(codecs.TypeHandle);
        }
    }
}

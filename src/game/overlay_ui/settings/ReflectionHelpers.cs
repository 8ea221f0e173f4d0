using System.Reflection;

namespace DezoStore;

public static class ReflectionHelpers
{
    /// <summary>The game's classes that carry an attribute themselves, and don't only inherit it.</summary>
    public static IEnumerable<Type> GetTypesWithAttribute<T>() where T : Attribute =>
        Assembly.GetExecutingAssembly().GetTypes().Where(static type => type.IsDefined(typeof(T), inherit: false));
}

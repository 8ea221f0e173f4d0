using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tests.House;

/// <summary>Nothing of a session may reach the next one, so whatever is static and changes is held in a PerSession.</summary>
public sealed class StaticStateTests
{
    static readonly string[] s_Exceptions =
    [
        // Begun anew by each session, or only ever counting on.
        "Clock", "Session", "Log", "LogModules", "MainThread", "Transform",
        // What the program and the machine are made of, looked up once.
        "AssetFormats", "ComponentType", "Font", "SceneDataTypes", "Shader", "ShaderProgram", "ShaderProperty", "SystemFonts", "TypePreparation",
        // Empty between two uses.
        "Mask", "SafeFile",
    ];

    [Fact]
    public void What_is_static_never_changes_or_ends_with_the_session()
    {
        Assembly[] house = [typeof(Session).Assembly, typeof(PaperTheatre.Beginning).Assembly, typeof(global::Desktop.CommandLine).Assembly];
        Assert.All(house.SelectMany(static assembly => assembly.GetTypes()).Where(static type => !type.IsDefined(typeof(CompilerGeneratedAttribute), inherit: false)), type =>
        {
            foreach (FieldInfo field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                Assert.True(!CanChange(field) || s_Exceptions.Contains(type.Name), $"Hold {type.FullName}.{field.Name} in a PerSession<{field.FieldType.Name}>, or say here why it may stay.");
        });
    }

    static bool CanChange(FieldInfo field) => !field.IsLiteral && (!field.IsInitOnly || IsOpenCollection(field.FieldType));

    /// <summary>Arrays are taken for tables, which nobody changes.</summary>
    static bool IsOpenCollection(Type type) =>
        type.IsAssignableTo(typeof(IEnumerable)) && !type.IsArray && type != typeof(string)
        && !type.Name.StartsWith("IReadOnly", StringComparison.Ordinal) && !type.Name.StartsWith("Frozen", StringComparison.Ordinal);
}

using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Stagehand;

/// <summary>What a shader does with the stencil: eight marks that every pixel carries beside its colour.</summary>
public enum StencilUse
{
    None,
    /// <summary>The shader draws no colour, but leaves marks: those bits of "_Ref" that are in "_WriteMask".</summary>
    Write,
    /// <summary>The shader draws only where the marks equal "_Ref" in the bits of "_ReadMask".</summary>
    Read,
}

/// <summary>
/// How the colours of a mesh become those of the picture. All shaders are listed in <see cref="Shaders"/>. What properties
/// one has is known on a machine that draws nothing, too.
/// </summary>
public sealed class Shader
{
    static readonly ConcurrentDictionary<string, Shader> s_ByName = new();

    internal Shader(string name, string file = "color.glsl")
    {
        Name = name;
        Program = ShaderProgram.Load(file);
        if (!s_ByName.TryAdd(name, this))
            throw new EngineException($"There are two shaders called '{name}'; give one of them another name in Shaders.");
    }

    public string Name { get; }

    /// <summary>Whether nothing shines through, whatever the colours of the mesh say.</summary>
    public bool IsOpaque { get; internal init; }

    /// <summary>Whether only "_Color" counts, and not the colours of the mesh.</summary>
    public bool IsOneColor { get; internal init; }

    public StencilUse Stencil { get; internal init; }

    internal ShaderProgram Program { get; }

    public static Shader? Find(string name)
    {
        RuntimeHelpers.RunClassConstructor(typeof(Shaders).TypeHandle);
        return s_ByName.GetValueOrDefault(name);
    }

    public bool Has(int property) => TryGetDefault(property, out _);

    public override string ToString() => Name;

    internal bool TryGetDefault(int property, out Vector4 value)
    {
        value = Vector4.One;
        if (property == ShaderProperty.Color)
            return true;
        if (Stencil != StencilUse.None && property == ShaderProperty.StencilReference)
            return true;
        if (Stencil != StencilUse.None && property == StencilMask)
        {
            value = new(255);
            return true;
        }
        foreach (ShaderUniform uniform in Program.Uniforms)
        {
            if (uniform.Property == property)
            {
                value = uniform.Default;
                return true;
            }
        }
        value = default;
        return false;
    }

    internal int StencilMask => Stencil == StencilUse.Write ? ShaderProperty.StencilWriteMask : ShaderProperty.StencilReadMask;
}

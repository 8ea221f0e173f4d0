using System.Collections.Concurrent;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Stagehand;

enum UniformKind { Float, Int, Vec4, Sampler2D }

/// <summary>A property that a shader's text declares, with the value that it has unless a material sets another.</summary>
readonly record struct ShaderUniform(int Property, string Name, UniformKind Kind, Vector4 Default);

/// <summary>
/// One file of GLSL and what its text tells. Several shaders can share one; meshes that do are drawn together.
/// </summary>
sealed partial class ShaderProgram
{
    static readonly ConcurrentDictionary<string, ShaderProgram> s_Loaded = new();
    static int s_Count;

    ShaderProgram(string file)
    {
        File = file;
        string text = Read(file);
        Uniforms = [.. Declarations().Matches(text).Select(ReadUniform)];
        Source = Declarations().Replace(text, "${declaration};");
        ReadsUv = WordUv().IsMatch(Source);
        MovesVertices = Source.Contains("vec3 place(");
        Recolors = Source.Contains("vec4 recolor(");
        Index = Interlocked.Increment(ref s_Count) - 1;
    }

    /// <summary>The number of the program, by which devices keep what they have compiled.</summary>
    public int Index { get; }
    public string File { get; }

    /// <summary>
    /// The text of the program without the values after "=": materials give them with each draw, and OpenGL ES wants none there.
    /// </summary>
    public string Source { get; }
    public ShaderUniform[] Uniforms { get; }
    public bool ReadsUv { get; }

    /// <summary>Whether the program works on vertices as the mesh has them, so that each mesh needs a draw of its own.</summary>
    public bool MovesVertices { get; }

    /// <summary>Whether the program needs the colours as the mesh has them, without the material's own.</summary>
    public bool Recolors { get; }

    public static ShaderProgram Load(string file) => s_Loaded.GetOrAdd(file, static name => new(name));

    public static string Read(string file)
    {
        using Stream stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(file)
            ?? throw new EngineException($"There is no shader file '{file}'; it belongs into picture/shaders.");
        using StreamReader reader = new(stream);
        return reader.ReadToEnd();
    }

    static ShaderUniform ReadUniform(Match match)
    {
        string name = match.Groups["name"].Value;
        UniformKind kind = Enum.Parse<UniformKind>(match.Groups["kind"].Value, ignoreCase: true);
        float[] parts = [.. Numbers().Matches(match.Groups["value"].Value).Select(number => float.Parse(number.Value, CultureInfo.InvariantCulture))];
        Vector4 value = parts.Length switch
        {
            0 => default,
            1 => new(parts[0]),
            4 => new(parts),
            _ => throw new EngineException($"The default of '{name}' needs one number or four."),
        };
        return new(ShaderProperty.Id(name), name, kind, value);
    }

    [GeneratedRegex(@"^(?<declaration>uniform (?<kind>float|int|vec4|sampler2D) (?<name>\w+)(\[\d+\])?)( = (vec4)?(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Declarations();

    [GeneratedRegex(@"-?\d+(\.\d+)?")]
    private static partial Regex Numbers();

    [GeneratedRegex(@"\buv\b")]
    private static partial Regex WordUv();
}

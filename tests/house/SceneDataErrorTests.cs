using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Stagehand.Generator;

namespace Tests.House;

/// <summary>What the compiler says to authors of components, and where.</summary>
public sealed class SceneDataErrorTests
{
    const string Usings = "global using System; global using System.Collections.Generic; global using Stagehand;";

    static readonly MetadataReference[] s_Known =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(static file => MetadataReference.CreateFromFile(file))];

    [Theory]
    [InlineData("STAGE001", 1, "'Balloon' must be partial", """
        class Balloon : Component
        {
            [SceneData] public float Speed;
        }
        """)]
    [InlineData("STAGE001", 1, "'Toys' must be partial", """
        class Toys
        {
            partial class Balloon : Component { [SceneData] public float Speed; }
        }
        """)]
    [InlineData("STAGE002", 3, "no way to store a Action", """
        partial class Balloon : Component
        {
            [SceneData] public Action Popped;
        }
        """)]
    [InlineData("STAGE002", 3, "no way to store a List<Knot>", """
        partial class Balloon : Component
        {
            [SceneData] public List<Knot> Knots { get; set; }
            public class Knot;
        }
        """)]
    [InlineData("STAGE003", 3, "'Speed' of 'Balloon'", """
        partial class Balloon : Component
        {
            [SceneData] public readonly float Speed;
        }
        """)]
    [InlineData("STAGE003", 4, "'Speed' of 'Balloon'", """
        partial class Balloon : Component
        {
            [SceneData] public float Size { get; set; }
            [SceneData] public float Speed => 2;
        }
        """)]
    [InlineData("STAGE004", 3, "'Balloon' is never stored", """
        class Balloon
        {
            [SceneData] public float Speed;
        }
        """)]
    [InlineData("STAGE005", 2, "'Balloon'", """
        [SceneData]
        partial class Balloon(float speed)
        {
            public float Speed => speed;
        }
        """)]
    [InlineData("STAGE006", 3, "'Wind' of 'Balloon'", """
        partial class Balloon : Component
        {
            [Find] public Camera? Wind { get; set; }
        }
        """)]
    [InlineData("STAGE006", 3, "'Wind' of 'Balloon'", """
        partial class Balloon
        {
            [FindAbove] public partial Camera? Wind { get; }
        }
        """)]
    [InlineData("STAGE007", 4, "'OnPopped' never hears", """
        class Balloon
        {
            ParticleSystem? Air;
            [ListensTo(nameof(Air), "Stopped")] void OnPopped() { }
        }
        """)]
    [InlineData("STAGE008", 5, "'Air' has no event 'Popped'", """
        partial class Balloon : Component
        {
            [Find] partial ParticleSystem? Air { get; }
            [ListensTo(nameof(Air))]
            void Popped() { }
        }
        """)]
    public async Task What_cannot_be_stored_or_heard_is_told_where_it_was_written(string error, int line, string said, string source)
    {
        Diagnostic told = Assert.Single(await Analyze(source));
        Assert.Equal((error, line), (told.Id, told.Location.GetLineSpan().StartLinePosition.Line + 1));
        Assert.Contains(said, told.GetMessage());
    }

    [Fact]
    public async Task A_sound_component_is_no_error() => Assert.Empty(await Analyze("""
        partial class Balloon : Component
        {
            [SceneData] public float Speed { get; set; } = 2;
            [SceneData, Find] public partial ParticleSystem? Air { get; set; }
            [ListensTo(nameof(Air))] void Stopped() { }
        }
        """));

    static async Task<IEnumerable<Diagnostic>> Analyze(string source)
    {
        CSharpParseOptions options = new(LanguageVersion.Preview);
        CSharpCompilation compilation = CSharpCompilation.Create("Toys",
            [CSharpSyntaxTree.ParseText(Usings, options), CSharpSyntaxTree.ParseText(source, options)],
            s_Known,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));
        return await compilation.WithAnalyzers([new SceneDataAnalyzer()]).GetAnalyzerDiagnosticsAsync();
    }
}

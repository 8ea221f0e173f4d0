using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Stagehand.Generator;

/// <summary>
/// Writes, for each class with marked fields, the code that stores, loads and copies them; and for each assembly the list
/// of classes that content may name. What is passed between the steps is plain text, so that the compiler can tell at once
/// that nothing has changed.
/// </summary>
[Generator]
public sealed class SceneDataGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        IncrementalValuesProvider<Output> outputs = context.SyntaxProvider.CreateSyntaxProvider(static (node, _) => MayHoldData(node), Describe)
            .Where(static output => output.Name is not null);

        context.RegisterSourceOutput(outputs.Where(static output => output.Source is not null), static (target, output) => target.AddSource($"{output.Name}.g.cs", output.Source!));
        context.RegisterSourceOutput(outputs.Where(static output => output.TypeName is not null).Select(static (output, _) => new Nameable(output.Space!, output.TypeName!, output.TypeOf!)).Collect(),
            static (target, types) => target.AddSource("SceneDataTypes.g.cs", TypeListWriter.Write(types)));
    }

    static bool MayHoldData(SyntaxNode node) => node is TypeDeclarationSyntax type and not InterfaceDeclarationSyntax && (type.BaseList is not null || type.AttributeLists.Count > 0);

    static Output Describe(GeneratorSyntaxContext context, CancellationToken stop)
    {
        if (context.SemanticModel.GetDeclaredSymbol(context.Node, stop) is not INamedTypeSymbol type || !IsFirstPart(type, context.Node))
            return default;
        Engine engine = Engine.Of(context.SemanticModel.Compilation);
        DataClass data = new(type, engine);
        if (data.Kind == DataKind.None)
            return default;
        bool isNameable = data.CanBeNamed;
        return new Output(
            data.FullName.Replace('<', '{').Replace('>', '}').Replace('+', '.'),
            data.NeedsCode ? DataClassWriter.Write(data) : null,
            isNameable ? data.Namespace : null,
            isNameable ? data.NameInNamespace : null,
            isNameable ? data.Reference : null);
    }

    /// <summary>Whether this is the one part of a class that answers for all of them, so that its code is written once.</summary>
    static bool IsFirstPart(INamedTypeSymbol type, SyntaxNode node) =>
        type.DeclaringSyntaxReferences.Length == 1 || type.DeclaringSyntaxReferences.Select(static part => part.GetSyntax()).First(MayHoldData) == node;

    record struct Output(string? Name, string? Source, string? Space, string? TypeName, string? TypeOf);
}

/// <summary>A class that content can name.</summary>
record struct Nameable(string Namespace, string Name, string TypeOf);

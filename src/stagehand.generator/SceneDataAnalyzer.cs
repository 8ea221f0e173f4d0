using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Stagehand.Generator;

/// <summary>Tells authors of components, at the very field, what keeps their data from being stored.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SceneDataAnalyzer : DiagnosticAnalyzer
{
    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } =
        [Problem.NotPartial, Problem.NoCodec, Problem.NotSettable, Problem.NoHolder, Problem.NoConstructor, Problem.NotFound, Problem.NotListening, Problem.NoEvent];

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSymbolAction(static symbol =>
        {
            foreach (Problem problem in new DataClass((INamedTypeSymbol)symbol.Symbol, Engine.Of(symbol.Compilation)).Problems)
                symbol.ReportDiagnostic(problem.ToDiagnostic());
        }, SymbolKind.NamedType);
    }
}

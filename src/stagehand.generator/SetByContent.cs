using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Stagehand.Generator;

/// <summary>
/// Silences the compiler where it asks for a value in a marked field that isn't nullable: content sets those, and storing refuses one that
/// was forgotten.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SetByContent : DiagnosticSuppressor
{
    static readonly SuppressionDescriptor s_Answer = new("STAGE100", "CS8618", "Content sets the field.");

    public override ImmutableArray<SuppressionDescriptor> SupportedSuppressions { get; } = [s_Answer];

    public override void ReportSuppressions(SuppressionAnalysisContext context)
    {
        foreach (Diagnostic question in context.ReportedDiagnostics)
        {
            // The diagnostic itself can stand at the constructor; the field then is its second place.
            Location at = question.AdditionalLocations.FirstOrDefault() ?? question.Location;
            if (at.SourceTree is not { } tree || tree.GetRoot(context.CancellationToken).FindNode(at.SourceSpan) is not { } node)
                continue;
            if (context.GetSemanticModel(tree).GetDeclaredSymbol(node, context.CancellationToken) is { } member && Engine.Of(context.Compilation).IsMarked(member))
                context.ReportSuppression(Suppression.Create(s_Answer, question));
        }
    }
}

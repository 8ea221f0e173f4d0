using Microsoft.CodeAnalysis;

namespace Stagehand.Generator;

[Generator]
public sealed class SceneDataGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) { }
}

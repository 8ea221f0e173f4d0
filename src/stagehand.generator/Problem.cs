using Microsoft.CodeAnalysis;

namespace Stagehand.Generator;

/// <summary>Something that keeps marked data from being stored. It is an error where it was written.</summary>
sealed class Problem(DiagnosticDescriptor kind, Location at, params string[] about)
{
    public static readonly DiagnosticDescriptor NotPartial = Describe("STAGE001",
        "'{0}' holds scene data, so '{1}' must be partial", "The code that stores, loads and copies the marked fields is generated into the class.");

    public static readonly DiagnosticDescriptor NoCodec = Describe("STAGE002",
        "'{0}' of '{1}' can't be scene data: there is no way to store a {2}; mark that type with [SceneData] if it is yours, or list a codec for it in Stagehand.Codecs",
        "Storable are numbers, texts, enums, the engine's small values, marked classes and structs, references to engine objects, and arrays and lists of these.");

    public static readonly DiagnosticDescriptor NotSettable = Describe("STAGE003",
        "'{0}' of '{1}' can't be scene data: loading has to set it; make it a field that is not readonly or static, or a property with a setter", "");

    public static readonly DiagnosticDescriptor NoHolder = Describe("STAGE004",
        "'{0}' is marked as scene data, but '{1}' is never stored; derive it from Component or DataAsset, or mark it with [SceneData] to store it as part of its holder", "");

    public static readonly DiagnosticDescriptor NoConstructor = Describe("STAGE005",
        "'{0}' is scene data, but loading can't make one: give it a constructor without parameters", "");

    public static readonly DiagnosticDescriptor NotFound = Describe("STAGE006",
        "Nobody looks for '{0}' of '{1}': make it a partial property, and '{1}' a component", "What looks for it is generated into the property.");

    public static readonly DiagnosticDescriptor NotListening = Describe("STAGE007",
        "'{0}' never hears anything: only components listen, and '{1}' is none", "A component listens while it is on.");

    public static readonly DiagnosticDescriptor NoEvent = Describe("STAGE008",
        "'{0}' never hears anything: '{1}' has no event '{2}'", "A method is called like the event that it hears, or names it in [ListensTo].");

    public Diagnostic ToDiagnostic() => Diagnostic.Create(kind, at, about);

    static DiagnosticDescriptor Describe(string id, string text, string why) =>
        new(id, "Scene data", text, "Stagehand", DiagnosticSeverity.Error, isEnabledByDefault: true, description: why);
}

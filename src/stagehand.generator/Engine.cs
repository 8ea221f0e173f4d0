using System.Runtime.CompilerServices;
using Microsoft.CodeAnalysis;

namespace Stagehand.Generator;

/// <summary>The engine's own types as one compilation sees them, and the codec of every storable type.</summary>
sealed class Engine
{
    static readonly ConditionalWeakTable<Compilation, Engine> s_Engines = new();
    readonly INamedTypeSymbol? m_EngineObject, m_Component, m_DataAsset, m_Attribute, m_ListensTo;
    readonly (INamedTypeSymbol? Attribute, FindWay Way)[] m_FindWays;
    readonly Dictionary<ITypeSymbol, string> m_Codecs = new(SymbolEqualityComparer.Default);

    Engine(Compilation compilation)
    {
        m_EngineObject = compilation.GetTypeByMetadataName("Stagehand.EngineObject");
        m_Component = compilation.GetTypeByMetadataName("Stagehand.Component");
        m_DataAsset = compilation.GetTypeByMetadataName("Stagehand.DataAsset");
        m_Attribute = compilation.GetTypeByMetadataName("Stagehand.SceneDataAttribute");
        m_ListensTo = compilation.GetTypeByMetadataName("Stagehand.ListensToAttribute");
        m_FindWays =
        [
            (compilation.GetTypeByMetadataName("Stagehand.FindAttribute"), FindWay.Here),
            (compilation.GetTypeByMetadataName("Stagehand.FindOnceAttribute"), FindWay.Once),
            (compilation.GetTypeByMetadataName("Stagehand.FindAboveAttribute"), FindWay.Above),
            (compilation.GetTypeByMetadataName("Stagehand.FindBelowAttribute"), FindWay.Below),
            (compilation.GetTypeByMetadataName("Stagehand.FindAnyBelowAttribute"), FindWay.AnyBelow),
            (compilation.GetTypeByMetadataName("Stagehand.FindMainAttribute"), FindWay.Main),
        ];
        foreach (IFieldSymbol field in compilation.GetTypeByMetadataName("Stagehand.Codecs")?.GetMembers().OfType<IFieldSymbol>() ?? [])
        {
            if (field.Type is INamedTypeSymbol { TypeArguments.Length: 1 } codec)
                m_Codecs[codec.TypeArguments[0]] = $"global::Stagehand.Codecs.{field.Name}";
        }
    }

    public static Engine Of(Compilation compilation) => s_Engines.GetValue(compilation, static key => new Engine(key));

    public bool IsComponent(ITypeSymbol type) => Derives(type, m_Component);
    public bool IsDataAsset(ITypeSymbol type) => Derives(type, m_DataAsset);

    /// <summary>
    /// Whether the search through base classes ends at this type, since neither it nor anything that it derives from holds marked fields.
    /// </summary>
    public bool IsRoot(ITypeSymbol type) => type.SpecialType is SpecialType.System_Object or SpecialType.System_ValueType || Same(type, m_Component) || Same(type, m_DataAsset);

    public bool IsRecord(ITypeSymbol type) => type.TypeKind == TypeKind.Class && SelfAndBases(type).Any(IsMarked);
    public bool IsMarked(ISymbol symbol) => symbol.GetAttributes().Any(attribute => Same(attribute.AttributeClass, m_Attribute));

    public FindWay FindWayOf(ISymbol property) => m_FindWays.FirstOrDefault(way => property.GetAttributes().Any(attribute => Same(attribute.AttributeClass, way.Attribute))).Way;
    public IEnumerable<AttributeData> ListeningsOf(ISymbol method) => method.GetAttributes().Where(attribute => Same(attribute.AttributeClass, m_ListensTo));

    /// <summary>The expression that gives the codec for a type, or null when it can't be stored.</summary>
    public string? CodecFor(ITypeSymbol type)
    {
        if (m_Codecs.TryGetValue(type, out string? known))
            return known;
        string name = NameOf(type);
        switch (type)
        {
            case IArrayTypeSymbol { Rank: 1 } array:
                return CodecFor(array.ElementType) is { } item ? $"global::Stagehand.Codecs.Array({item})" : null;
            case INamedTypeSymbol { TypeArguments.Length: 1 } generic when generic.ConstructedFrom.ToDisplayString() == "System.Collections.Generic.List<T>":
                return CodecFor(generic.TypeArguments[0]) is { } held ? $"global::Stagehand.Codecs.List({held})" : null;
            case INamedTypeSymbol { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T } optional:
                return CodecFor(optional.TypeArguments[0]) is { } value ? $"global::Stagehand.Codecs.Optional({value})" : null;
            case { TypeKind: TypeKind.Enum }:
                return $"global::Stagehand.Codecs.Enum<{name}>()";
            case { TypeKind: TypeKind.Struct } when IsMarked(type):
                return $"global::Stagehand.Codecs.Struct<{name}>()";
            case { TypeKind: TypeKind.Interface } when !IsOfSystem(type):
            case { TypeKind: TypeKind.Class } when Derives(type, m_EngineObject) || IsRecord(type):
            case ITypeParameterSymbol { HasReferenceTypeConstraint: true }:
            case ITypeParameterSymbol parameter when parameter.ConstraintTypes.Any(limit => Derives(limit, m_EngineObject)):
                return $"global::Stagehand.Codecs.Object<{name}>()";
            default:
                return null;
        }
    }

    /// <summary>Whether a plain assignment makes a full copy.</summary>
    public static bool IsPlain(ITypeSymbol type) => type.SpecialType == SpecialType.System_String || type.IsUnmanagedType;

    public static string NameOf(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    static bool IsOfSystem(ITypeSymbol type) => type.ContainingNamespace.ToDisplayString() is string space && (space == "System" || space.StartsWith("System."));

    static bool Derives(ITypeSymbol type, INamedTypeSymbol? from) => from is not null && SelfAndBases(type).Any(at => Same(at, from));

    static bool Same(ISymbol? a, ISymbol? b) => SymbolEqualityComparer.Default.Equals(a, b);

    public static IEnumerable<ITypeSymbol> SelfAndBases(ITypeSymbol type)
    {
        for (ITypeSymbol? at = type; at is not null; at = at.BaseType)
            yield return at;
    }
}

using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Stagehand.Generator;

enum DataKind { None, Component, DataAsset, Record, Struct }

/// <summary>
/// The way in which a field is stored. Enums and references don't go through a codec of their own: what is generic over them would be
/// compiled anew for each type, while the first scene is loading.
/// </summary>
enum FieldWay { Codec, Enum, Object }

/// <summary>One marked member and how it is stored.</summary>
sealed class DataField(string name, string member, string storedName, ITypeSymbol type, string codec, bool isField, bool isSetOnce)
{
    public string Name { get; } = name;

    /// <summary>The member in which the value lies: for a partial property, the field behind it.</summary>
    public string Member { get; } = member;
    public string StoredName { get; } = storedName;
    public string Type { get; } = Engine.NameOf(type);
    public string Codec { get; } = codec;

    /// <summary>Whether content has to set the field, or storing fails.</summary>
    public bool IsNeeded { get; } = type is { IsReferenceType: true, NullableAnnotation: NullableAnnotation.NotAnnotated };

    public FieldWay Way { get; } = type.TypeKind == TypeKind.Enum ? FieldWay.Enum : codec.StartsWith("global::Stagehand.Codecs.Object<") ? FieldWay.Object : FieldWay.Codec;

    /// <summary>Whether the field's codec is built from others, so that it is worth keeping.</summary>
    public bool IsBuilt => Way == FieldWay.Codec && Codec.EndsWith(")");
    public bool IsPlain { get; } = Engine.IsPlain(type);
    public bool IsField { get; } = isField;

    /// <summary>Whether the member is a parameter of a record struct, which only a new value can change.</summary>
    public bool IsSetOnce { get; } = isSetOnce;
}

/// <summary>What a class declares as scene data, and what is wrong with it.</summary>
sealed class DataClass
{
    readonly INamedTypeSymbol m_Type;

    public DataClass(INamedTypeSymbol type, Engine engine)
    {
        m_Type = type;
        Kind = type.TypeKind == TypeKind.Struct ? engine.IsMarked(type) ? DataKind.Struct : DataKind.None
            : type.TypeKind != TypeKind.Class || type.IsStatic ? DataKind.None
            : engine.IsComponent(type) ? DataKind.Component
            : engine.IsDataAsset(type) ? DataKind.DataAsset
            : engine.IsRecord(type) ? DataKind.Record
            : DataKind.None;
        IsRootRecord = Kind == DataKind.Record && !engine.IsRecord(type.BaseType!);

        HashSet<string> parameters = [.. PositionalParameters()];
        foreach (ISymbol member in type.GetMembers())
        {
            if (Kind is not (DataKind.None or DataKind.Struct) && member is IPropertySymbol { IsPartialDefinition: true, PartialImplementationPart: null } written
                && (engine.IsMarked(member) || engine.FindWayOf(member) != FindWay.None))
                Written.Add(new(written, engine.FindWayOf(member)));
            if (member is IMethodSymbol method)
                Hear(method, engine);
            if (engine.FindWayOf(member) != FindWay.None && (Kind != DataKind.Component || member is not IPropertySymbol { IsPartialDefinition: true }))
                Problems.Add(new(Problem.NotFound, member.Locations[0], member.Name, type.Name));
            if (member is IFieldSymbol or IPropertySymbol && (engine.IsMarked(member) || (Kind == DataKind.Struct && member is IPropertySymbol && parameters.Contains(member.Name))))
                Take(member, engine);
        }
        if (NeedsCode && Parts().FirstOrDefault(static part => !part.Modifiers.Any(SyntaxKind.PartialKeyword)) is { } whole)
        {
            Problems.Add(new(Problem.NotPartial, whole.Identifier.GetLocation(), type.Name, whole.Identifier.ValueText));
            m_IsBroken = true;
        }
        if (Kind == DataKind.Record && !type.IsAbstract && type.InstanceConstructors.All(static made => made.Parameters.Length > 0))
            Problems.Add(new(Problem.NoConstructor, type.Locations[0], type.Name));
    }

    readonly bool m_IsBroken;

    public DataKind Kind { get; }
    public bool IsRootRecord { get; }
    public bool IsSealed => m_Type.IsSealed;
    public List<DataField> Fields { get; } = [];
    public List<WrittenProperty> Written { get; } = [];
    public List<Listener> Listeners { get; } = [];
    public List<Problem> Problems { get; } = [];

    /// <summary>
    /// Whether code is generated for the class. A marked class of its own needs it even without fields, for those that derive from it.
    /// </summary>
    public bool NeedsCode => !m_IsBroken && (IsStored || Written.Count > 0 || Listeners.Count > 0);

    public bool IsStored => Fields.Count > 0 || IsRootRecord || Kind == DataKind.Struct;

    public string Namespace => m_Type.ContainingNamespace.IsGlobalNamespace ? "" : m_Type.ContainingNamespace.ToDisplayString();

    /// <summary>The name of the class within its namespace as the runtime writes it: "Outer+Inner".</summary>
    public string NameInNamespace => string.Join("+", Containers().Select(static type => type.MetadataName));

    public string FullName => Namespace == "" ? NameInNamespace : $"{Namespace}.{NameInNamespace}";

    /// <summary>The full name of the class as code writes it.</summary>
    public string Reference => Engine.NameOf(m_Type);

    public bool CanBeNamed => Kind is not (DataKind.None or DataKind.Struct) && !m_Type.IsAbstract && m_Type.InstanceConstructors.Any(static made => made.Parameters.Length == 0)
        && Containers().All(static type => !type.IsGenericType && type.DeclaredAccessibility is Accessibility.Public or Accessibility.Internal or Accessibility.ProtectedOrInternal);

    /// <summary>"partial class Outer", "partial record struct Inner": the declarations that the generated part repeats.</summary>
    public IEnumerable<string> Declarations => Containers().Select(static type =>
    {
        string kind = type.IsRecord ? type.IsValueType ? "record struct" : "record" : type.TypeKind == TypeKind.Struct ? "struct" : type.TypeKind == TypeKind.Interface ? "interface" : "class";
        return $"partial {kind} {type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)}";
    });

    IEnumerable<INamedTypeSymbol> Containers()
    {
        Stack<INamedTypeSymbol> types = new();
        for (INamedTypeSymbol? at = m_Type; at is not null; at = at.ContainingType)
            types.Push(at);
        return types;
    }

    IEnumerable<TypeDeclarationSyntax> Parts() =>
        Containers().SelectMany(static type => type.DeclaringSyntaxReferences.Select(static part => part.GetSyntax())).OfType<TypeDeclarationSyntax>();

    IEnumerable<string> PositionalParameters() => m_Type.DeclaringSyntaxReferences.Select(static part => part.GetSyntax()).OfType<RecordDeclarationSyntax>()
        .SelectMany(static record => record.ParameterList?.Parameters ?? []).Select(static parameter => parameter.Identifier.ValueText);

    void Hear(IMethodSymbol method, Engine engine)
    {
        foreach (AttributeData listening in engine.ListeningsOf(method))
        {
            Listener listener = new(m_Type, method, listening);
            if (Kind != DataKind.Component)
                Problems.Add(new(Problem.NotListening, method.Locations[0], method.Name, m_Type.Name));
            else if (listener.HasEvent)
                Listeners.Add(listener);
            else
                Problems.Add(new(Problem.NoEvent, method.Locations[0], method.Name, listener.Source, listener.Event));
        }
    }

    void Take(ISymbol member, Engine engine)
    {
        ITypeSymbol type = member is IFieldSymbol field ? field.Type : ((IPropertySymbol)member).Type;
        if (Kind == DataKind.None)
            Problems.Add(new(Problem.NoHolder, member.Locations[0], member.Name, m_Type.Name));
        else if (!CanBeSet(member))
            Problems.Add(new(Problem.NotSettable, member.Locations[0], member.Name, m_Type.Name));
        else if (engine.CodecFor(type) is not { } codec)
            Problems.Add(new(Problem.NoCodec, member.Locations[0], member.Name, m_Type.Name, type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)));
        else
        {
            bool isWritten = Written.Any(written => written.Name == member.Name);
            string storedName = IsTakenAbove(member.Name, engine) ? $"{m_Type.Name}.{member.Name}" : member.Name;
            Fields.Add(new(member.Name, isWritten ? WrittenProperty.FieldOf(member.Name) : member.Name, storedName, type, codec,
                isField: member is IFieldSymbol || isWritten, isSetOnce: member is IPropertySymbol { SetMethod.IsInitOnly: true }));
        }
    }

    /// <summary>
    /// Whether a class above may store a field of that name already: private fields can be called the same. What a class of another
    /// assembly keeps private can't be seen here, so it may have any name.
    /// </summary>
    bool IsTakenAbove(string name, Engine engine)
    {
        for (INamedTypeSymbol? at = m_Type.BaseType; at is not null && !engine.IsRoot(at); at = at.BaseType)
        {
            if (!SymbolEqualityComparer.Default.Equals(at.ContainingAssembly, m_Type.ContainingAssembly) || at.GetMembers(name).Any(engine.IsMarked))
                return true;
        }
        return false;
    }

    bool CanBeSet(ISymbol member) => !member.IsStatic && member switch
    {
        IFieldSymbol field => !field.IsReadOnly,
        IPropertySymbol { SetMethod: { } set } => !set.IsInitOnly || Kind == DataKind.Struct,
        _ => false,
    };
}

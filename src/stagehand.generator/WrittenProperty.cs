using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Stagehand.Generator;

/// <summary>Where a property looks while nothing is set.</summary>
enum FindWay { None, Here, Once, Above, Below, AnyBelow, Main }

/// <summary>A partial property whose other part is generated: it holds a reference, or finds it.</summary>
sealed class WrittenProperty
{
    readonly FindWay m_Way;
    readonly string m_Type, m_Modifiers;
    readonly string? m_Setter;

    public WrittenProperty(IPropertySymbol property, FindWay way)
    {
        m_Way = way;
        Name = property.Name;
        m_Type = Engine.NameOf(property.Type);
        PropertyDeclarationSyntax declared = (PropertyDeclarationSyntax)property.DeclaringSyntaxReferences[0].GetSyntax();
        m_Modifiers = string.Join(" ", declared.Modifiers.Select(static modifier => modifier.Text));
        if (declared.AccessorList?.Accessors.FirstOrDefault(static accessor => accessor.IsKind(SyntaxKind.SetAccessorDeclaration)) is { } set)
            m_Setter = string.Concat(set.Modifiers.Select(static modifier => modifier.Text + " ")) + "set";
    }

    public string Name { get; }

    public static string FieldOf(string name) => $"m_Set{name}";

    public void WriteTo(SourceText text, bool isComponent)
    {
        string set = FieldOf(Name), found = $"m_Found{Name}";
        string? search = m_Way switch
        {
            FindWay.Here => $"{found} = this.Find<{m_Type}>()",
            FindWay.Once => $"m_Sought{Name} || !(m_Sought{Name} = true) ? null : {found} = this.Find<{m_Type}>()",
            FindWay.Above => $"{found} = this.FindAbove<{m_Type}>()",
            FindWay.Below => $"{found} = this.FindBelow<{m_Type}>()",
            FindWay.AnyBelow => $"{found} = this.FindBelow<{m_Type}>(includeInactive: true)",
            _ => null,
        };
        List<string> answers = [];
        if (m_Setter is not null)
        {
            text.Line($"{m_Type} {set};");
            answers.Add(OrNull(set));
        }
        if (m_Way == FindWay.Once)
            text.Line($"bool m_Sought{Name};");
        if (search is not null)
        {
            text.Line($"{m_Type} {found};");
            answers.Add(OrNull(found));
            answers.Add($"({search})");
        }
        else if (m_Way == FindWay.Main)
            answers.Add(OrNull($"{m_Type}.Main"));

        text.Open($"{m_Modifiers} {m_Type} {Name}");
        text.Line($"get => {string.Join(" ?? ", answers)};");
        if (m_Setter is not null)
        {
            text.Open(m_Setter);
            text.Line($"{set} = value;");
            if (isComponent)
            {
                text.Line("if (this.IsOn)");
                text.Line("    this.Listen(true);");
            }
            text.Close();
        }
        text.Close();
    }

    static string OrNull(string held) => $"global::Stagehand.EngineObjectExtensions.OrNull({held})";
}

using Microsoft.CodeAnalysis;

namespace Stagehand.Generator;

/// <summary>A method that hears an event while its component is on.</summary>
sealed class Listener
{
    readonly string m_Source, m_SourceType, m_Event, m_Method;

    public Listener(INamedTypeSymbol holder, IMethodSymbol method, AttributeData listening)
    {
        m_Source = listening.ConstructorArguments[0].Value as string ?? "";
        m_Event = listening.ConstructorArguments[1].Value as string ?? method.Name;
        m_Method = method.Name;
        ISymbol? source = Engine.SelfAndBases(holder).SelectMany(type => type.GetMembers(m_Source)).FirstOrDefault();
        m_SourceType = source switch
        {
            IPropertySymbol property => Engine.NameOf(property.Type),
            IFieldSymbol field => Engine.NameOf(field.Type),
            // The compiler then says at the generated line what it can't find.
            _ => "object",
        };
    }

    public static void Write(List<Listener> listeners, SourceText text)
    {
        if (listeners.Count == 0)
            return;
        IGrouping<string, Listener>[] sources = [.. listeners.GroupBy(static listener => listener.m_Source)];
        foreach (IGrouping<string, Listener> source in sources)
            text.Line($"{source.First().m_SourceType} m_Heard{source.Key};");
        text.Open("protected override void Listen(bool isOn)");
        text.Line("base.Listen(isOn);");
        foreach (IGrouping<string, Listener> source in sources)
        {
            string heard = $"m_Heard{source.Key}";
            text.Open("");
            text.Line($"{source.First().m_SourceType} source = isOn ? global::Stagehand.EngineObjectExtensions.OrNull({source.Key}) : null;");
            text.Open($"if (source != {heard})");
            text.Open($"if ({heard} != null)");
            foreach (Listener listener in source)
                text.Line($"{heard}.{listener.m_Event} -= this.{listener.m_Method};");
            text.Close();
            text.Line($"{heard} = source;");
            text.Open($"if ({heard} != null)");
            foreach (Listener listener in source)
                text.Line($"{heard}.{listener.m_Event} += this.{listener.m_Method};");
            text.Close();
            text.Close();
            text.Close();
        }
        text.Close();
    }
}

using Microsoft.CodeAnalysis;

namespace Stagehand.Generator;

/// <summary>A method that hears an event while its component is on.</summary>
sealed class Listener
{
    readonly string m_SourceType, m_Method;

    public Listener(INamedTypeSymbol holder, IMethodSymbol method, AttributeData listening)
    {
        Source = listening.ConstructorArguments[0].Value as string ?? "";
        Event = listening.ConstructorArguments[1].Value as string ?? method.Name;
        m_Method = method.Name;
        ISymbol? source = Engine.SelfAndBases(holder).SelectMany(type => type.GetMembers(Source)).FirstOrDefault();
        ITypeSymbol? type = (source as IPropertySymbol)?.Type ?? (source as IFieldSymbol)?.Type;
        m_SourceType = type is null ? "object" : Engine.NameOf(type);
        HasEvent = type is not null && Engine.SelfAndBases(type).Concat(type.AllInterfaces).Any(at => at.GetMembers(Event).Length > 0);
    }

    /// <summary>The member whose event the method hears.</summary>
    public string Source { get; }

    public string Event { get; }

    public bool HasEvent { get; }

    public static void Write(List<Listener> listeners, SourceText text)
    {
        if (listeners.Count == 0)
            return;
        IGrouping<string, Listener>[] sources = [.. listeners.GroupBy(static listener => listener.Source)];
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
                text.Line($"{heard}.{listener.Event} -= this.{listener.m_Method};");
            text.Close();
            text.Line($"{heard} = source;");
            text.Open($"if ({heard} != null)");
            foreach (Listener listener in source)
                text.Line($"{heard}.{listener.Event} += this.{listener.m_Method};");
            text.Close();
            text.Close();
            text.Close();
        }
        text.Close();
    }
}

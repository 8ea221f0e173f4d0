using static DezoCrew.Rigs.CrewCharacterSerializer;

namespace DezoCrew.Rigs;

/// <summary>The root of a character that a child has made. Its parts hang below it, each in a slot of another.</summary>
public sealed partial class CrewCharacter : Component
{
    /// <summary>What holds for the whole character. Once assembled it is the definition's own map.</summary>
    public Dictionary<string, string?>? Properties { get; set; }

    /// <summary>Writes to the log what the character would be stored as.</summary>
    public void Serialize(Options options) => Log.Info(CrewCharacterSerializer.Serialize(this, options).ToJson(isPrettyFormat: true), this);

    public void SerializeDefault() => Serialize(Options.Default);
    public void SerializeExcludeEmpty() => Serialize(new Options { IncludeEmptySlots = false });
}

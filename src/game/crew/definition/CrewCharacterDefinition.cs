namespace DezoCrew;

/// <summary>
/// What a child has made of a character, as it is edited, stored and assembled: a tree of parts whose slots hold further parts.
/// Each node belongs to the one above it, so whoever keeps a definition that others go on changing copies it first. A list or
/// map that is absent counts as empty.
/// </summary>
public sealed partial class CrewCharacterDefinition
{
    internal const int CurrentVersion = 1;

    public int Version { get; set; }

    /// <summary>The character's root parts. The first is the body, or the wheelchair that has the body in one of its slots.</summary>
    public List<CrewPartDefinition>? Parts { get; set; }

    /// <summary>What holds for the whole character: the colour of its skin, its voice.</summary>
    public Dictionary<string, string?>? Properties { get; set; }

    public CrewCharacterDefinition()
    {
        Version = CurrentVersion;
        Parts = [];
        Properties = [];
    }

    /// <summary>Copies a definition down to the last part. The copy of nothing has version 0.</summary>
    public CrewCharacterDefinition(CrewCharacterDefinition? source)
    {
        if (source is null)
            return;
        Version = source.Version;
        Parts = source.Parts?.ConvertAll(static part => new CrewPartDefinition(part));
        Properties = CopyOf(source.Properties);
    }

    static Dictionary<string, string?>? CopyOf(Dictionary<string, string?>? properties) => properties is null ? null : new(properties);

    public sealed partial class CrewPartDefinition
    {
        /// <summary>What the catalogues know the part by.</summary>
        public string? Identifier { get; set; }

        /// <summary>A note for people who read the file.</summary>
        public string? Note { get; set; }

        public List<CrewSlotDefinition>? Slots { get; set; }
        public Dictionary<string, string?>? Properties { get; set; }

        public CrewPartDefinition() { }

        public CrewPartDefinition(CrewPartDefinition? source)
        {
            Identifier = source?.Identifier;
            Note = source?.Note;
            Slots = source?.Slots?.ConvertAll(static slot => new CrewSlotDefinition(slot));
            Properties = CopyOf(source?.Properties);
        }
    }

    public sealed partial class CrewSlotDefinition
    {
        public string? Identifier { get; set; }

        /// <summary>A note for people who read the file.</summary>
        public string? Note { get; set; }

        public CrewPartDefinition? Part { get; set; }

        public CrewSlotDefinition() { }

        /// <summary>Copies a slot with all below it. The copy of an empty slot holds an empty part: one without an identifier.</summary>
        public CrewSlotDefinition(CrewSlotDefinition? source)
        {
            if (source is null)
                return;
            Identifier = source.Identifier;
            Note = source.Note;
            Part = new CrewPartDefinition(source.Part);
        }
    }
}

namespace DezoCrew.Rigs;

/// <summary>Makes characters from what children have put together.</summary>
public sealed partial class CrewCharacterFactory : Component
{
    /// <summary>What a job is to do; it keeps its own copy.</summary>
    public readonly record struct Options
    {
        public CrewCharacterDefinition? Definition { get; init; }

        /// <summary>The character is complete. The job is over, and whoever is told owns the character.</summary>
        public Action<CrewCharacterDefinition?, CrewCharacter>? Assembled { get; init; }

        /// <summary>Is stopped before anything is built.</summary>
        public string? PreviousHandle { get; init; }

        /// <summary>Together with what it has built so far. For jobs that change a character that is the character itself.</summary>
        public bool ShouldDestroyPreviousHandle { get; init; }

        /// <summary>Comes first of all, with what stops the job.</summary>
        public Action<string>? HandleAssigned { get; init; }

        // With an allowed set, that set alone decides.

        public HashSet<string>? SlotsToAllow { get; init; }
        public HashSet<string>? SlotsToIgnore { get; init; }
        public HashSet<string>? PartsToAllow { get; init; }
        public HashSet<string>? PartsToIgnore { get; init; }
    }

    /// <summary>The root of every character; without one it is an empty object.</summary>
    [SceneData] public partial SceneObject? BaseCharacterTemplate { get; set; }

    /// <summary>The text of a character to try things out with.</summary>
    [SceneData] public string TestCharacterDefinition { get; set; } = "";

    public void Assemble(in Options options) => throw new NotImplementedException();
    public void Assemble(CrewCharacterDefinition definition, Action<CrewCharacterDefinition?, CrewCharacter>? assembled) => Assemble(definition, null, assembled);

    public void Assemble(CrewCharacterDefinition definition, Action<string>? setHandle, Action<CrewCharacterDefinition?, CrewCharacter>? assembled) =>
        Assemble(new() { Definition = definition, HandleAssigned = setHandle, Assembled = assembled });

    public void Retrofit(CrewCharacter character, in Options options) => throw new NotImplementedException();
    public void Retrofit(CrewCharacter character, CrewCharacterDefinition newDefinition, Action<CrewCharacterDefinition?, CrewCharacter>? retrofitted) => Retrofit(character, newDefinition, null, retrofitted);

    public void Retrofit(CrewCharacter character, CrewCharacterDefinition newDefinition, Action<string>? setHandle, Action<CrewCharacterDefinition?, CrewCharacter>? retrofitted) =>
        Retrofit(character, new() { Definition = newDefinition, HandleAssigned = setHandle, Assembled = retrofitted });

    public void Cancel(string? handle, bool destroy) => throw new NotImplementedException();
}

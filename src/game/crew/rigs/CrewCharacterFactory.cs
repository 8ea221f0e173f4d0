using System.Collections;
using DezoCrew.Content;
using DezoCrew.Utils;
using DezoCrew.Utils.Coroutines;
using static DezoCrew.CrewCharacterDefinition;

namespace DezoCrew.Rigs;

/// <summary>
/// Makes characters from what children have put together, and changes living ones. Each request is a job that may take many
/// frames, while parts are loaded; when all of them are there it is over before the call returns.
/// </summary>
public sealed partial class CrewCharacterFactory : Component
{
    readonly Dictionary<string, SceneObject> m_ActiveAssemblyRoots = [];

    /// <summary>Every job that isn't over, and whether the character it works on is its own.</summary>
    readonly Dictionary<string, bool> m_Jobs = [];

    int m_CoroutineHandleId;

    /// <summary>What a job is to do; it keeps its own copy.</summary>
    public readonly record struct Options
    {
        public CrewCharacterDefinition? Definition { get; init; }

        /// <summary>Called when the character is complete. The job is over then, and whoever is told owns the character.</summary>
        public Action<CrewCharacterDefinition?, CrewCharacter>? Assembled { get; init; }

        /// <summary>The handle of a job that is stopped before anything is built.</summary>
        public string? PreviousHandle { get; init; }

        /// <summary>
        /// Whether what the previous job has built so far is destroyed, too. For a job that changes a living character, that is the
        /// character.
        /// </summary>
        public bool ShouldDestroyPreviousHandle { get; init; }

        /// <summary>Called first of all, with the handle that stops the job.</summary>
        public Action<string>? HandleAssigned { get; init; }

        // As soon as a set of what is allowed has anything in it, all else is left out, and the set of what is to be ignored doesn't count.

        public HashSet<string>? SlotsToAllow { get; init; }
        public HashSet<string>? SlotsToIgnore { get; init; }
        public HashSet<string>? PartsToAllow { get; init; }
        public HashSet<string>? PartsToIgnore { get; init; }
    }

    /// <summary>Catalogues that can put other parts in the place of the usual ones, for as long as the factory is on.</summary>
    [SceneData] public List<ICrewAssetCatalog?> RemappingCatalogs { get; internal set; } = [];

    /// <summary>The root of every character; without one it is an empty object.</summary>
    [SceneData] public partial SceneObject? BaseCharacterTemplate { get; set; }

    /// <summary>The text of a character to try things out with.</summary>
    [SceneData] public string TestCharacterDefinition { get; set; } = "";

    /// <summary>What is being built or changed right now, by the handle of the job.</summary>
    public IReadOnlyDictionary<string, SceneObject> ActiveAssemblyRoots => m_ActiveAssemblyRoots;

    /// <summary>Builds a character. It comes asleep, at the root of the scene: whoever gets it says where it belongs, and wakes it.</summary>
    public void Assemble(in Options options)
    {
        string handle = GetNextHandle();
        Run(handle, AssembleAsync(handle, options), isOwnCharacter: true);
    }

    public void Assemble(CrewCharacterDefinition definition, Action<CrewCharacterDefinition?, CrewCharacter>? assembled) => Assemble(definition, null, assembled);

    public void Assemble(CrewCharacterDefinition definition, Action<string>? setHandle, Action<CrewCharacterDefinition?, CrewCharacter>? assembled) =>
        Assemble(new() { Definition = definition, HandleAssigned = setHandle, Assembled = assembled });

    /// <summary>Changes a character until it is what the definition says. Every part that it has already, at the same place, stays.</summary>
    public void Retrofit(CrewCharacter character, in Options options)
    {
        string handle = GetNextHandle();
        Run(handle, RetrofitAsync(handle, character, options), isOwnCharacter: false);
    }

    public void Retrofit(CrewCharacter character, CrewCharacterDefinition newDefinition, Action<CrewCharacterDefinition?, CrewCharacter>? retrofitted) =>
        Retrofit(character, newDefinition, null, retrofitted);

    public void Retrofit(CrewCharacter character, CrewCharacterDefinition newDefinition, Action<string>? setHandle, Action<CrewCharacterDefinition?, CrewCharacter>? retrofitted) =>
        Retrofit(character, new() { Definition = newDefinition, HandleAssigned = setHandle, Assembled = retrofitted });

    /// <summary>Stops a job, which then tells nobody. One that is over isn't touched, nor is what it built.</summary>
    public void Cancel(string? handle, bool destroy)
    {
        if (handle is null)
            return;
        m_Jobs.Remove(handle);
        CoroutineRunner.Instance?.StopGroupedCoroutine(handle);
        if (m_ActiveAssemblyRoots.Remove(handle, out SceneObject? root) && destroy)
            root.OrNull()?.Destroy();
    }

    /// <summary>Builds the character of <see cref="TestCharacterDefinition"/>, for developers.</summary>
    public void TestAssemble(Action<CrewCharacterDefinition?, CrewCharacter>? assembled) => Assemble(FromJson(TestCharacterDefinition), assembled);

    /// <summary>Builds the character of <see cref="TestCharacterDefinition"/> and shows it below the factory.</summary>
    public void CreateTestCharacter()
    {
        try
        {
            TestAssemble((_, character) =>
            {
                character.Name = "Test Deserialized Character";
                character.Transform.SetParent(Transform);
                character.SceneObject.IsActive = true;
            });
        }
        catch (System.Text.Json.JsonException)
        {
            Log.Error("Failed to deserialize", this);
        }
    }

    /// <summary>The character's parts that hang in no other part: the body, or the wheelchair that it sits in.</summary>
    public static List<CrewPart> GetRootParts(CrewCharacter character)
    {
        List<CrewPart> parts = PartsOf(character);
        parts.RemoveAll(part => part.SceneObject != character.SceneObject && part.Transform.Parent.GetComponentInParentUntil<CrewPart, CrewCharacter>() is not null);
        return parts;
    }

    public static CrewPart? GetPart(CrewCharacter character, string partId) => PartsOf(character).Find(part => part.Identifier == partId);

    public static CrewSlot? GetSlot(CrewCharacter character, string slotId) =>
        character.GetComponentsInChildrenUntilAnother<CrewSlot, CrewCharacter>(includeInactive: true).Find(slot => slot.Identifier == slotId);

    public static bool IsSlotIncluded(string? slotId, in Options options) => IsIncluded(slotId, options.SlotsToAllow, options.SlotsToIgnore);
    public static bool IsPartIncluded(string? partId, in Options options) => IsIncluded(partId, options.PartsToAllow, options.PartsToIgnore);
    public static bool IsSlotDefPartValid(CrewSlotDefinition? slotDefinition) => !string.IsNullOrEmpty(slotDefinition?.Part?.Identifier);

    /// <summary>The name of an object without what tools add to that of a copy, for notes and messages.</summary>
    public static string GetCleanName(SceneObject? thing)
    {
        const string copied = "(Clone)";
        string name = thing.OrNull()?.Name ?? "<null>";
        return name.EndsWith(copied, StringComparison.Ordinal) ? name[..^copied.Length] : name;
    }

    /// <summary>Returns the note as it is: notes are people's own, and nothing is added to them.</summary>
    public static string? UpdateNote(string? note, SceneObject? thing) => note;

    protected override void Enabled()
    {
        foreach (ICrewAssetCatalog? catalog in RemappingCatalogs)
            CrewAssetCatalog.AddCatalog(catalog);
    }

    protected override void Disabled()
    {
        // Nobody is told of these any more, so nobody else would clear away what is half built. A living character stays.
        foreach ((string handle, bool isOwnCharacter) in m_Jobs.ToArray())
            Cancel(handle, destroy: isOwnCharacter);
        foreach (ICrewAssetCatalog? catalog in RemappingCatalogs)
            CrewAssetCatalog.RemoveCatalog(catalog);
    }

    static bool IsIncluded(string? identifier, HashSet<string>? allowed, HashSet<string>? ignored) =>
        allowed is { Count: > 0 } ? identifier is not null && allowed.Contains(identifier) : identifier is null || ignored?.Contains(identifier) != true;

    static List<CrewPart> PartsOf(CrewCharacter character) => character.GetComponentsInChildrenUntilAnother<CrewPart, CrewCharacter>(includeInactive: true);

    string GetNextHandle() => FormattableString.Invariant($"{InstanceNumber}_{++m_CoroutineHandleId}");

    void Run(string handle, IEnumerator job, bool isOwnCharacter)
    {
        m_Jobs.Add(handle, isOwnCharacter);
        CoroutineRunner.Instance?.StartGroupedCoroutine(handle, job);
    }
}

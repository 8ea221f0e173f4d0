using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Rigs;

/// <summary>An expression as the body's author made it, and the same with the voice of this character.</summary>
public readonly record struct FaceExpressionReplacement(FaceExpression Original, FaceExpression Replacement);

/// <summary>
/// Gives the faces that a character makes its own voice. Expressions are shared by all characters, so it makes copies of those
/// that sound different, and lets the behaviours work with them.
/// </summary>
public sealed partial class VoiceApplier : Component, ICrewCharacterFactoryPostProcessor
{
    ICrewProperty<IVoice>? m_VoiceProperty;

    [SceneData] public partial CharacterPropertyIdentifierInfo? VoicePropertyIdentifier { get; set; }
    [SceneData] public List<FaceBehaviour?> FaceBehaviours { get; internal set; } = [];
    [SceneData] public List<LookBehaviour?> LookBehaviours { get; internal set; } = [];

    /// <summary>The expressions that have a voice of their own, by name. Another voice changes only what they sound like.</summary>
    public Dictionary<string, FaceExpressionReplacement> FaceExpressionReplacements => field ??= [];

    /// <summary>The voice that it gives to faces: the nearest property of its name, on the object or above it.</summary>
    public ICrewProperty<IVoice>? VoiceProperty => m_VoiceProperty = m_VoiceProperty.OrNull() ?? ColorSwatchApplier.FindProperty<IVoice>(this, VoicePropertyIdentifier);

    public void OnAssemblyWillComplete(CrewCharacter character) => ApplyVoice();

    [ListensTo(nameof(VoiceProperty), nameof(ICrewProperty<>.TypedValueDidChange))]
    public void OnVoiceDidChange(ICrewProperty<IVoice> property) => ApplyVoice();

    public void ApplyVoice()
    {
        if (VoiceProperty?.TypedValue is not { } voice)
            return;
        CreateReplacements(voice);
        UpdateReplacements(voice);
    }

    public void CreateReplacements(IVoice voice)
    {
        foreach (FaceExpression expression in voice.FaceExpressions)
        {
            if (expression.Exists() && !FaceExpressionReplacements.ContainsKey(expression.Name))
                FaceExpressionReplacements[expression.Name] = new(expression, CopyOf(expression, $"{expression.Name} (Replacement)"));
        }
        ReplaceFaceExpressions(FaceBehaviours);
        ReplaceFaceExpressions(LookBehaviours);
    }

    public void UpdateReplacements(IVoice voice)
    {
        foreach (FaceExpressionReplacement replacement in FaceExpressionReplacements.Values)
            replacement.Replacement.Voiceovers = voice.GetVoiceovers(replacement.Original) ?? [];
    }

    public void ReplaceFaceExpressions(List<FaceBehaviour?> faceBehaviours) => Exchange(faceBehaviours, OwnOf);
    public void ReplaceFaceExpressions(List<LookBehaviour?> lookBehaviours) => Exchange(lookBehaviours, OwnOf);

    public void CleanupReplacements()
    {
        foreach (FaceExpressionReplacement replacement in FaceExpressionReplacements.Values)
            replacement.Replacement.Destroy();
        FaceExpressionReplacements.Clear();
    }

    protected override void Reset()
    {
        FaceBehaviours = [.. FindAllBelow<FaceBehaviour>(includeInactive: true)];
        LookBehaviours = [.. FindAllBelow<LookBehaviour>(includeInactive: true)];
    }

    protected override void Enabled() => ApplyVoice();
    protected override void Destroyed() => CleanupReplacements();

    /// <summary>Gives the copy expressions of its own: those of the original go with that. Until its voice is applied, the copy sounds like the original.</summary>
    protected override void Copied(Component original)
    {
        Dictionary<FaceExpression, FaceExpression> own = [];
        foreach ((string name, FaceExpressionReplacement theirs) in ((VoiceApplier)original).FaceExpressionReplacements)
        {
            FaceExpression copy = CopyOf(theirs.Replacement, theirs.Replacement.Name);
            own[theirs.Replacement] = copy;
            FaceExpressionReplacements[name] = new(theirs.Original, copy);
        }
        if (own.Count == 0)
            return;
        Exchange(FaceBehaviours, own.GetValueOrDefault);
        Exchange(LookBehaviours, own.GetValueOrDefault);
    }

    static FaceExpression CopyOf(FaceExpression expression, string name)
    {
        FaceExpression copy = expression.CopyAsset();
        copy.Name = name;
        return copy;
    }

    FaceExpression? OwnOf(FaceExpression expression) =>
        FaceExpressionReplacements.TryGetValue(expression.Name, out FaceExpressionReplacement replacement) ? replacement.Replacement : null;

    static void Exchange(List<FaceBehaviour?> behaviours, Func<FaceExpression, FaceExpression?> other)
    {
        foreach (FaceBehaviour? behaviour in behaviours)
        {
            FaceExpression?[] expressions = behaviour.OrNull()?.Expressions ?? [];
            for (int i = 0; i < expressions.Length; i++)
                expressions[i] = Exchange(expressions[i], other);
        }
    }

    static void Exchange(List<LookBehaviour?> behaviours, Func<FaceExpression, FaceExpression?> other)
    {
        foreach (LookBehaviour? behaviour in behaviours)
        {
            if (!behaviour.Exists())
                continue;
            behaviour.HungryExpression = Exchange(behaviour.HungryExpression, other);
            behaviour.LookingExpression = Exchange(behaviour.LookingExpression, other);
        }
    }

    static FaceExpression? Exchange(FaceExpression? expression, Func<FaceExpression, FaceExpression?> other) =>
        expression.Exists() ? other(expression) ?? expression : expression;
}

using DezoCrew.Content;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoPlayset.Rigs;

namespace DezoCrew.Creator;

/// <summary>A voice, and the template of the icon that stands for it.</summary>
[SceneData]
public readonly partial record struct VoiceOptionConfig(VoiceInfo? VoiceInfo, SceneObject? IconPrefab);

/// <summary>The voices of one body.</summary>
/// <param name="SampleExpressions">The expressions that a voice is tried out with, one at a time.</param>
[SceneData]
public readonly partial record struct RigVoiceOptionConfig(PartInfo? Rig, VoiceOptionConfig[] VoiceOptionConfigs, FaceExpression[] SampleExpressions);

/// <summary>Offers the voices that suit the body.</summary>
public sealed partial class VoiceSubcontroller : StepSubcontroller
{
    readonly List<SceneObject> m_RequestedVoiceOptions = [];

    [SceneData] public partial CharacterPropertyIdentifierInfo? VoiceProperty { get; set; }
    [SceneData] public RigVoiceOptionConfig[] RigVoiceOptionConfigs { get; internal set; } = [];

    public override bool HasContent => true;

    /// <summary>The voices for the current body. None for a body without an entry; of several entries for one, the last.</summary>
    public VoiceOptionConfig[] CurrentVoiceOptionConfigs => CurrentConfig.VoiceOptionConfigs ?? [];

    RigVoiceOptionConfig CurrentConfig => CurrentRigIdentifier is { } current
        ? Array.FindLast(RigVoiceOptionConfigs, config => config.Rig.OrNull()?.Identifier == current)
        : default;

    public VoiceInfo? GetVoiceInfo(int index) => CurrentVoiceOptionConfigs.ElementAtOrDefault(index).VoiceInfo.OrNull();

    public int GetBestVoiceIndex(CrewCharacterDefinition? definition) =>
        VoiceProperty?.Identifier is { } name && definition?.Properties?.GetValueOrDefault(name) is { } voice
            ? Array.FindIndex(CurrentVoiceOptionConfigs, option => option.VoiceInfo.OrNull()?.Identifier == voice)
            : -1;

    /// <summary>Something that this voice says. It may be silent.</summary>
    public AudioClipWithVolume GetVoiceSample(int index)
    {
        AudioClipWithVolume silence = new(null, 0);
        FaceExpression[] expressions = CurrentConfig.SampleExpressions ?? [];
        if (GetVoiceInfo(index) is not { } voice || expressions.Length == 0)
            return silence;
        return voice.GetVoiceovers(Chance.Pick(expressions)) is { Length: > 0 } voiceovers ? Chance.Pick(voiceovers) : silence;
    }

    public override void GetOption(int index, Action<int, SceneObject?> completed)
    {
        SceneObject? icon = CurrentVoiceOptionConfigs.ElementAtOrDefault(index).IconPrefab.OrNull()?.Copy(SceneObject);
        if (icon is not null)
            m_RequestedVoiceOptions.Add(icon);
        completed(index, icon);
    }

    public override void ChooseOption(int index)
    {
        if (VoiceProperty?.Identifier is { } name && GetVoiceInfo(index) is { } voice)
            CharacterCreator?.ApplyProperties(new() { [name] = voice.Identifier });
    }

    protected override void Begin(CrewCharacter preview, CrewCharacterDefinition definition) =>
        InitializeOptions(new CreatorOptionDetail[CurrentVoiceOptionConfigs.Length], GetBestVoiceIndex(definition));

    /// <summary>Does nothing: an icon is no character, and stays as it is.</summary>
    protected override void Follow(CrewCharacter preview, CrewCharacterDefinition definition) { }

    protected override void ClearOptions()
    {
        foreach (SceneObject icon in m_RequestedVoiceOptions)
            icon.OrNull()?.Destroy();
        m_RequestedVoiceOptions.Clear();
    }
}

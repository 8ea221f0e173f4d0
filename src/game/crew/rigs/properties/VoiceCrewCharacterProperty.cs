using DezoCrew.Content;
using DezoCrew.Identifiers;

namespace DezoCrew.Rigs;

/// <summary>The voice of a character. Who lends it to faces is a <see cref="VoiceApplier"/>.</summary>
public sealed partial class VoiceCrewCharacterProperty : AbstractCrewProperty<VoiceInfo, IVoice>, ICrewCharacterProperty<IVoice>
{
    [SceneData] public partial CharacterPropertyIdentifierInfo? PropertyIdentifier { get; set; }
    [SceneData] public partial VoiceInfo? Voice { get; set; }

    public override string? PropertyName => PropertyIdentifier?.Identifier;

    private protected override VoiceInfo? Asset { get => Voice; set => Voice = value; }
    private protected override (string, string) Terms => ("voice", "Voice ID");
}

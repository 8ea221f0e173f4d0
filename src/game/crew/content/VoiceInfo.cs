/*
 * Holds which clips a voice puts in the place of a face expression's usual sound, searched entry
 * by entry at each request.
 */
using DezoCrew.Identifiers;
using DezoPlayset.Rigs;

namespace DezoCrew.Content;

/// <summary>What one expression of a face sounds like with a voice.</summary>
[SceneData]
public readonly partial record struct VoiceReplacement(FaceExpression? FaceExpression, AudioClipWithVolume[] Voiceovers);

/// <summary>A voice that a character can have.</summary>
public sealed partial class VoiceInfo : DataAsset, ICrewResource, IVoice
{
    [SceneData, AssetGuid] public string? Identifier { get; internal set; }
    [SceneData] public VoiceReplacement[] VoiceReplacements { get; internal set; } = [];

    /// <summary>
    /// Builds a new set at each read; entries without an expression are left out, and repeated ones
    /// count once.
    /// </summary>
    public HashSet<FaceExpression> FaceExpressions => [.. VoiceReplacements.Select(static replacement => replacement.FaceExpression.OrNull()).OfType<FaceExpression>()];

    public AudioClipWithVolume[]? GetVoiceovers(FaceExpression? faceExpression)
    {
        // The first entry for an expression decides, even if its clips are empty.
        foreach (VoiceReplacement replacement in VoiceReplacements)
        {
            if (replacement.FaceExpression == faceExpression)
                return replacement.Voiceovers;
        }
        return null;
    }
}

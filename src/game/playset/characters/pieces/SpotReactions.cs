using DezoPlayset.Rigs.Bird;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>Makes a face at places that the piece's router names.</summary>
public sealed partial class FaceReactionOnAttach : Component, ISpotMessageReceiver
{
    [SceneData] public partial TriggerRigReaction? TriggerRigReaction { get; set; }

    public void ReceiveMessage(SpotMessage message)
    {
        if (message is AttachedMessage)
            TriggerRigReaction?.TriggerFaceReaction();
    }
}

/// <summary>Beats its wings for as long as the piece is at such a place.</summary>
public sealed partial class FlapWhileAttached : Component, ISpotMessageReceiver
{
    [SceneData] public BirdWingFlapper?[] Flappers { get; set; } = [];

    public void ReceiveMessage(SpotMessage message)
    {
        if (message is not (AttachedMessage or DetachedMessage))
            return;
        foreach (BirdWingFlapper? flapper in Flappers)
            flapper.OrNull()?.TargetAmount = message is AttachedMessage ? 1 : 0;
    }
}

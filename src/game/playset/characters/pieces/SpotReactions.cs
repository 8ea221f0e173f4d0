using DezoPlayset.Rigs.Bird;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>Lets a character make a face when it comes to a place that the piece's router names.</summary>
public sealed partial class FaceReactionOnAttach : Component, ISpotMessageReceiver
{
    [SceneData] public partial TriggerRigReaction? TriggerRigReaction { get; set; }

    public void ReceiveMessage(SpotMessage message)
    {
        if (message is AttachedMessage)
            TriggerRigReaction?.TriggerFaceReaction();
    }
}

/// <summary>Beats the wings of a piece for as long as it is at a place that its router names.</summary>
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

using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Pieces;

/// <summary>Decides with each bite what comes after chewing: whether it was good depends on the kind of food.</summary>
public sealed partial class Taste : Component, IRigBehaviourMessageReceiver
{
    [SceneData] public partial PieceSKUList? Dislikes { get; set; }

    /// <summary>Ends the chewing, and begins what the taste has decided.</summary>
    [SceneData] public partial SetBehaviourAfterDelay? Swallow { get; set; }
    [SceneData] public partial IRigBehaviour? Good { get; set; }
    [SceneData] public partial IRigBehaviour? Bad { get; set; }

    public void ReceiveMessage(RigBehaviourMessage message)
    {
        if (message is TriggerEatReactionMessage eaten)
            Swallow?.Behaviour = eaten.Edible is IPiece food && Dislikes is { } list && list.Contains(food.SKU) ? Bad : Good;
    }
}

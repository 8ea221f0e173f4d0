using DezoCore.Depth;
using DezoPlayset.Eating;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Pieces;

/// <summary>The mouth of a character. While it is open, it eats food that is let go in front of it.</summary>
public sealed partial class EatingMouth : Component, IEater
{
    /// <summary>The character that feels the meal.</summary>
    [SceneData] public partial IRigBehaviourMessageDispatcher? MessageDispatcher { get; set; }
    [SceneData] public partial Layer? SplatLayer { get; set; }

    [Find] public partial Layer? MouthLayer { get; }

    [FindAbove] partial EaterMap? Map { get; }

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>Opens the mouth.</summary>
    public void Activate() => Map?.AddPoint(this);
    public void Deactivate() => Map?.RemovePoint(this);

    public void Eat(IEdible edible)
    {
        EaterUtil.NotifyDidEat(this, edible);
        MessageDispatcher?.DispatchMessage(new TriggerEatReactionMessage(edible));
    }

    /// <summary>Closes the mouth: who is put away eats nothing.</summary>
    protected override void Disabled() => Deactivate();

    protected override void Reset() => MessageDispatcher = FindAbove<RigDriver>()?.FindOwn<IRigBehaviourMessageDispatcher>();
}

/// <summary>Opens the mouth when its character sees food, and closes it after a bite or when the food is out of sight.</summary>
public sealed partial class EatingMouthActivator : Component, IRigBehaviourMessageReceiver
{
    [SceneData] public partial EatingMouth? Mouth { get; set; }

    public void ReceiveMessage(RigBehaviourMessage message)
    {
        if (message is LookTargetFocusMessage { IsEdible: true })
            Mouth?.Activate();
        else if (message is LookTargetDefocusMessage or TriggerEatReactionMessage)
            Mouth?.Deactivate();
    }
}

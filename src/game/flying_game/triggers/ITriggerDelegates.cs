using DezoTouch;

namespace Quillory.Triggers;

/// <summary>Is told of fingers on a trigger.</summary>
public interface ITouchTriggerDelegate
{
    /// <summary>A finger has come down on the trigger. Returning true takes it: the trigger holds it until it ends.</summary>
    bool OnTouchBegan(TouchTrigger trigger, Touch touch);
    void OnTouchMoved(TouchTrigger trigger, Touch touch);
    void OnTouchEnded(TouchTrigger trigger, Touch touch);
    void OnTouchCancelled(TouchTrigger trigger, Touch touch);
}

/// <summary>Is told of the flyer in a trigger.</summary>
public interface IPlayerTriggerDelegate
{
    void OnPlayerEnter(PlayerTrigger trigger, Collider collider);
    void OnPlayerStay(PlayerTrigger trigger, Collider collider);
    void OnPlayerExit(PlayerTrigger trigger, Collider collider);
}

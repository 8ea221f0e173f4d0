using DezoTouch;

namespace Quillory.Triggers;

/// <summary>Whoever a finger on the trigger matters to.</summary>
public interface ITouchTriggerDelegate
{
    /// <summary>True takes the touch: the trigger holds it until it ends.</summary>
    bool OnTouchBegan(TouchTrigger trigger, Touch touch);
    void OnTouchMoved(TouchTrigger trigger, Touch touch);
    void OnTouchEnded(TouchTrigger trigger, Touch touch);
    void OnTouchCancelled(TouchTrigger trigger, Touch touch);
}

/// <summary>Whoever the flyer in the trigger matters to.</summary>
public interface IPlayerTriggerDelegate
{
    void OnPlayerEnter(PlayerTrigger trigger, Collider collider);
    void OnPlayerStay(PlayerTrigger trigger, Collider collider);
    void OnPlayerExit(PlayerTrigger trigger, Collider collider);
}

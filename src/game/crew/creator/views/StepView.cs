using DezoCrew.Creator.Views.Controls;

namespace DezoCrew.Creator.Views;

/// <summary>A view that its mover brings in and takes away. While it is away it is switched off.</summary>
public abstract partial class StepView : Component, ICharacterCreatorStepView
{
    /// <summary>The waypoints of the view's mover.</summary>
    public enum Waypoint { Hide = 0, Show = 1 }

    public event Action<ICharacterCreatorStepView>? WillHide;
    public event Action<ICharacterCreatorStepView>? DidHide;
    public event Action<ICharacterCreatorStepView>? WillShow;
    public event Action<ICharacterCreatorStepView>? DidShow;

    [SceneData, FindBelow] public partial WaypointMover? WaypointMover { get; set; }

    public virtual bool AllowRandomCharacterPreviewReactions => true;

    public virtual void Show(bool animated)
    {
        SceneObject.IsActive = true;
        WillShow?.Invoke(this);
        WaypointMover?.MoveTo((int)Waypoint.Show, animated);
    }

    public virtual void Hide(bool animated)
    {
        WillHide?.Invoke(this);
        WaypointMover?.MoveTo((int)Waypoint.Hide, animated);
    }

    [ListensTo(nameof(WaypointMover))]
    void DidReachWaypoint(int index, Transform? waypoint)
    {
        if (index == (int)Waypoint.Show)
            DidShow?.Invoke(this);
        if (index != (int)Waypoint.Hide)
            return;
        DidHide?.Invoke(this);
        // Whoever has heard of it may want the view back.
        if (WaypointMover?.IsAtWaypoint((int)Waypoint.Hide) == true)
            SceneObject.IsActive = false;
    }
}

using DezoCrew.Creator.Views.Controls;

namespace DezoCrew.Creator.Views;

/// <summary>A second part of a view, which comes and goes with it on a way of its own. The view doesn't wait for it.</summary>
public sealed partial class ComesAlong : Component
{
    [SceneData, FindAbove] public partial StepView? View { get; set; }
    [SceneData, Find] public partial WaypointMover? Mover { get; set; }

    [ListensTo(nameof(View))]
    void WillShow(ICharacterCreatorStepView view) => Mover?.MoveTo((int)StepView.Waypoint.Show, animated: true);

    [ListensTo(nameof(View))]
    void WillHide(ICharacterCreatorStepView view) => Mover?.MoveTo((int)StepView.Waypoint.Hide, animated: true);

    [ListensTo(nameof(View))]
    void DidHide(ICharacterCreatorStepView view) => Mover?.MoveTo((int)StepView.Waypoint.Hide, animated: false);
}

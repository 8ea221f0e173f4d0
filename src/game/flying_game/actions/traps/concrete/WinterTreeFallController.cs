using System.Collections;
using Quillory.Actions.Sensors.Concrete;

namespace Quillory.Actions.Traps.Concrete;

/// <summary>A tree that falls across the rails, and is lifted again. While it lies there, no train comes.</summary>
public sealed class WinterTreeFallController : OnOffTrapController
{
    static readonly Wait s_Moment = Wait.Seconds(0.25f);

    Cached<TrainController> m_Train;

    public TrainController? Train => m_Train.Get(this, static self => self.SceneObject.Parent?.FindBelow<TrainController>(includeInactive: true));

    public override void Trap()
    {
        base.Trap();
        if (CurrentIdleElement == NextIdleElement.Idle1)
            DisableTrain();
    }

    /// <summary>Lets the train come when the tree has risen: before, it still lies across the rails.</summary>
    public override void Done()
    {
        base.Done();
        if (CurrentIdleElement == NextIdleElement.Idle2)
            EnableTrain();
    }

    public void EnableTrain()
    {
        StopRoutines(nameof(HideTrain));
        Train?.SceneObject.IsActive = true;
    }

    /// <summary>Takes the train off the rails. One that is on its way arrives first.</summary>
    public void DisableTrain() => StartRoutine(HideTrain());

    IEnumerator HideTrain()
    {
        while (Train is { CurrentState: TrainController.TrainState.Moving })
            yield return s_Moment;
        Train?.SceneObject.IsActive = false;
    }
}

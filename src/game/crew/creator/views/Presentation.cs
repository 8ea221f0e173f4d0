using System.Collections;
using DezoAudio;
using DezoUtils;

namespace DezoCrew.Creator.Views;

/// <summary>The end of the work: light runs round the mirror, and only then the photo is taken, if anybody takes one.</summary>
public sealed partial class Presentation : Component, ICreatorMoments
{
    const string PresentedAudio = "Presented";

    /// <summary>In seconds, from lamp to lamp, and until the child has seen enough.</summary>
    const float Step = 0.05f, Pause = 0.5f;

    /// <summary>In their order round the mirror.</summary>
    [SceneData] public List<BounceScaleBehaviour> Lamps { get; set; } = [];
    [SceneData] public partial ICreatorMoments? Photographer { get; set; }
    [SceneData, FindBelow] public partial AudioSet? AudioSet { get; set; }

    public void DoMomentCheck(Action<bool> completed) => StartRoutine(Present(completed));

    IEnumerator Present(Action<bool> completed)
    {
        AudioSet?.Play(PresentedAudio);
        foreach (BounceScaleBehaviour lamp in Lamps)
        {
            lamp.Trigger();
            yield return Wait.Seconds(Step);
        }
        yield return Wait.Seconds(Pause);
        if (Photographer is { } photographer)
            photographer.DoMomentCheck(completed);
        else
            completed(false);
    }
}

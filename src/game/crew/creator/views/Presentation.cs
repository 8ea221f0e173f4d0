using System.Collections;
using DezoAudio;
using DezoUtils;

namespace DezoCrew.Creator.Views;

/// <summary>Celebrates the end of the work: light runs round the mirror, and only then the photo is taken, if anybody takes one.</summary>
public sealed partial class Presentation : Component, ICreatorMoments
{
    const string PresentedAudio = "Presented";

    /// <summary>The pauses after each lamp, before the photo, and after it until whoever is still here can go on, in seconds.</summary>
    const float Step = 0.05f, Pause = 0.5f, Leaving = 2;

    /// <summary>In seconds. A photo that takes longer isn't coming.</summary>
    const float LongestPhoto = 7;

    /// <summary>The lamps in their order round the mirror.</summary>
    [SceneData] public List<BounceScaleBehaviour> Lamps { get; set; } = [];
    [SceneData] public partial ICreatorMoments? Photographer { get; set; }

    /// <summary>The hub, which stands still meanwhile, or a child would be taken out of what it has just opened.</summary>
    [SceneData] public partial HubStepView? Hub { get; set; }
    [SceneData, FindBelow] public partial AudioSet? AudioSet { get; set; }

    public void DoMomentCheck(Action<bool> completed) => StartRoutine(Present(completed));

    IEnumerator Present(Action<bool> completed)
    {
        Hub?.SetLock(true);
        AudioSet?.Play(PresentedAudio);
        foreach (BounceScaleBehaviour lamp in Lamps)
        {
            lamp.Trigger();
            yield return Wait.Seconds(Step);
        }
        yield return Wait.Seconds(Pause);
        bool isOver = false;
        if (Photographer is { } photographer)
            Log.Guard(() => photographer.DoMomentCheck(End), this);
        else
            End(false);
        float latest = Clock.Now + LongestPhoto;
        yield return Wait.Until(() => isOver || Clock.Now > latest);
        yield return Wait.Seconds(Leaving);
        Hub?.SetLock(false);

        void End(bool wasTaken)
        {
            isOver = true;
            completed(wasTaken);
        }
    }
}

using System.Collections;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>Somebody who ducks when a finger comes, and looks out again after a while.</summary>
public sealed partial class HideOnTouch : GrabListener
{
    /// <summary>The parts of the way that a step covers, down and up again.</summary>
    const float Fright = 0.3f, Courage = 0.05f;

    const float Smallest = 0.002f;

    [SceneData] public partial Transform? Look { get; set; }

    /// <summary>How far down, in scene units.</summary>
    [SceneData] public float Depth { get; set; }

    /// <summary>How long it stays there, in seconds.</summary>
    [SceneData] public float Seconds { get; set; }

    protected override void OnGrab(Grabbable grabbable, Touch touch)
    {
        StopAllRoutines();
        StartRoutine(Hide());
    }

    IEnumerator Hide()
    {
        for (float start = Clock.FixedNow; Clock.FixedNow - start < Seconds;)
        {
            Go(-Depth, Fright);
            yield return null;
        }
        while (Go(0, Courage))
            yield return null;
    }

    /// <summary>False once it is there.</summary>
    bool Go(float height, float speed)
    {
        if (Look is not { } look)
            return false;
        float way = height - look.LocalPosition.Y;
        bool isNear = Math.Abs(way) < Smallest;
        look.LocalPosition += new Vector3(0, isNear ? way : way * speed, 0);
        return !isNear;
    }
}

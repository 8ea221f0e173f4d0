using System.Collections;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>Somebody who steps back into the dark when a finger comes, and looks out again after a while.</summary>
public sealed partial class HideOnTouch : GrabListener
{
    /// <summary>The part of the way left that a step covers, when somebody hides and when they look out again.</summary>
    const float Fright = 0.25f, Courage = 0.06f;

    /// <summary>The size of somebody who hides, and a difference in size that nobody sees.</summary>
    const float Hidden = 0.05f, Smallest = 0.005f;

    [SceneData] public partial Transform? Look { get; set; }

    /// <summary>How long somebody stays hidden.</summary>
    [SceneData] public float Seconds { get; set; }

    protected override void OnGrab(Grabbable grabbable, Touch touch)
    {
        StopAllRoutines();
        StartRoutine(Hide());
    }

    /// <summary>Ends the hiding, so that somebody looks out when this is seen again.</summary>
    protected override void Disabled()
    {
        StopAllRoutines();
        Look?.LocalScale = Vector3.One;
    }

    IEnumerator Hide()
    {
        for (float start = Clock.FixedNow; Clock.FixedNow - start < Seconds;)
        {
            Go(Hidden, Fright);
            yield return null;
        }
        while (Go(1, Courage))
            yield return null;
    }

    /// <summary>Brings the look a step nearer to a size. Returns false once it is there.</summary>
    bool Go(float size, float speed)
    {
        if (Look is not { } look)
            return false;
        float way = size - look.LocalScale.Y;
        bool isNear = Math.Abs(way) < Smallest;
        size = isNear ? size : look.LocalScale.Y + way * speed;
        look.LocalScale = new(size, size, 1);
        return !isNear;
    }
}

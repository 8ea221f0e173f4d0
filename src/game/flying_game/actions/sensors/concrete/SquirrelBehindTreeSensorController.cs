using System.Collections;

namespace Quillory.Actions.Sensors.Concrete;

/// <summary>A squirrel that needs a moment to notice the flyer, and looks at it before it runs.</summary>
public sealed class SquirrelBehindTreeSensorController : SensorController
{
    static readonly Wait s_Moment = Wait.Seconds(0.3f);

    /// <summary>True while the squirrel has noticed somebody and hasn't moved yet.</summary>
    public bool IsDelaying { get; private set; }

    public override void Hit()
    {
        if (!IsDelaying)
            StartRoutine(DelayHit());
    }

    protected override void Disabled() => IsDelaying = false;

    IEnumerator DelayHit()
    {
        IsDelaying = true;
        yield return s_Moment;
        IsDelaying = false;
        // It may have been out of sight meanwhile, and has forgotten it all.
        if (Flow?.Current is null)
            yield break;
        bool isFlyerLeft = PlayerController is { } player && player.Transform.Position.X < Transform.Position.X;
        Transform.LocalAngles = new(0, isFlyerLeft ? 0 : 180, 0);
        base.Hit();
    }
}

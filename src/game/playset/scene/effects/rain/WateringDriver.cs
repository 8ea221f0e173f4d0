using DezoPlayset.Core;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Rain;

/// <summary>Lets water fall from a piece while a finger holds it. Whatever would notice rain notices this, too.</summary>
public sealed partial class WateringDriver : SpotDriver
{
    /// <summary>Steps from drop to drop.</summary>
    const int Interval = 8;

    /// <summary>How far apart it looks for something on the way down, and how far down.</summary>
    const float Step = 0.2f, Reach = 4;

    /// <summary>Where the water comes out, seen from the piece.</summary>
    [SceneData] public Vector2 Spout { get; set; }

    [Find] partial Grabbable? Grabbable { get; }
    [Find] partial RainShelter? Own { get; }

    public override void UpdateDriver()
    {
        if (Grabbable is not { IsGrabbed: true } || Clock.Frame % Interval != 0)
            return;
        Vector2 spout = Transform.ToScenePoint(Spout.AsVector3()).AsVector2();
        for (float fallen = 0; fallen < Reach; fallen += Step)
        {
            Vector2 point = spout - new Vector2(0, fallen);
            if (RainShelter.FindAt(point) is not { } wet || wet == Own)
                continue;
            wet.NotifyHit(point);
            return;
        }
    }
}

using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Rain;

/// <summary>Lets water fall from a spout for as long as it is on. Whatever would notice rain notices this, too.</summary>
public sealed partial class WateringDriver : SpotDriver
{
    /// <summary>Steps from drop to drop.</summary>
    const int Interval = 8;

    /// <summary>How far apart the points below the spout are at which it looks for something to water, and how far down it looks.</summary>
    const float Step = 0.2f, Reach = 2.4f;

    [SceneData] public partial Transform? Spout { get; set; }

    /// <summary>The shelter of the can itself, which stays dry.</summary>
    [FindAbove] partial RainShelter? Own { get; }

    public override void UpdateDriver()
    {
        if (Spout is not { } spout || Clock.Frame % Interval != 0)
            return;
        for (float fallen = 0; fallen < Reach; fallen += Step)
        {
            Vector2 point = spout.Position.AsVector2() - new Vector2(0, fallen);
            if (RainShelter.FindAt(point) is not { } wet || wet == Own)
                continue;
            wet.NotifyHit(point);
            return;
        }
    }
}

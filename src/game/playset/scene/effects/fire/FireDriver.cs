using DezoPlayset.Core;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Fire;

/// <summary>
/// A place where a fire can be. A tap lights it. Each drop that falls on it, from a cloud or a watering can, makes it smaller until
/// it is out; left in peace, it grows again.
/// </summary>
public sealed partial class FireDriver : SpotDriver
{
    /// <summary>A drop that leaves a fire smaller than this puts it out.</summary>
    const float Smallest = 0.25f;

    [SceneData, FindBelow] public partial Fire? Fire { get; set; }

    /// <summary>How much smaller each drop makes the fire.</summary>
    [SceneData] public float Wetness { get; set; }

    /// <summary>How much the fire grows again in a step.</summary>
    [SceneData] public float Recovery { get; set; }

    /// <summary>The light of the fire, as large as the fire is. It can lie on whatever stands around.</summary>
    [SceneData] public partial Transform? Light { get; set; }

    [Find] partial PassiveTouchSensor? Sensor { get; }
    [Find] partial RainShelter? Shelter { get; }

    public override void UpdateDriver()
    {
        if (Fire is not { } fire)
            return;
        if (fire.Ignited)
            fire.RestingScale += Recovery;
        fire.UpdateFire();
        Light?.LocalScale = new(fire.Scale, fire.Scale, 1);
    }

    [ListensTo(nameof(Sensor))]
    void OnTap() => Fire?.IgniteFire();

    [ListensTo(nameof(Shelter))]
    void OnHit(Vector2 point)
    {
        if (Fire is not { Ignited: true } fire)
            return;
        fire.OnCollision(Wetness);
        fire.PlaySteamParticles(point);
        if (fire.RestingScale < Smallest)
            fire.ExtinguishFire();
    }
}

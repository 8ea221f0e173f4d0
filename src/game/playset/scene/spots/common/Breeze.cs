using DezoPlayset.Core;

namespace DezoPlayset.Spots.Common;

/// <summary>Turns a wheel that stands still, or goes the other way, until it is as fast as the wind.</summary>
public sealed partial class Breeze : SpotDriver
{
    /// <summary>The speed of the wind, in degrees for a step; to the left is positive.</summary>
    [SceneData] public float Speed { get; set; }

    /// <summary>The part of the missing speed that a step adds.</summary>
    [SceneData] public float Strength { get; set; }

    [Find] partial Rotatable? Rotatable { get; }

    public override void UpdateDriver()
    {
        if (Rotatable is { } wheel && Speed * Angles.ToRadians - wheel.AngularVelocity is var missing && missing * Speed > 0)
            wheel.AngularVelocity += missing * Strength;
    }
}

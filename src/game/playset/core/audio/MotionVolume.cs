using DezoPlayset.Core;
using DezoPlayset.Spots;

namespace DezoPlayset.Audio;

/// <summary>Makes a sound that lasts as loud as its body is fast.</summary>
public sealed partial class MotionVolume : SpotDriver
{
    [SceneData] public partial MusicOnEnable? Music { get; set; }
    [SceneData] public partial Moveable? Moveable { get; set; }

    /// <summary>From here on it is as loud as it gets.</summary>
    [SceneData] public float LoudSpeed { get; set; }

    public override void UpdateDriver() => Music?.Volume = (Moveable?.LocalVelocity.Length() ?? 0) / LoudSpeed;
}

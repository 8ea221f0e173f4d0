using DezoPlayset.Core;

namespace DezoPlayset.Audio;

/// <summary>Where a lasting sound comes from, and how it fades with the distance from the middle of the view.</summary>
public interface IAudioProximityPoint
{
    Moveable? Moveable { get; }

    /// <summary>The distance in scene units at which the curve is at time 1.</summary>
    float AudioRolloffDistance { get; }

    /// <summary>The volume close by, from 0 to 1.</summary>
    float Volume { get; set; }
    Curve RolloffCurve { get; }
    float EvaluateVolume(float position);
}

/// <summary>The place of a lasting sound that can fade differently to each side: it is asked with positive positions for places to the left.</summary>
public interface ISignedAudioProximityPoint : IAudioProximityPoint;

/// <summary>The place of a lasting sound, for components that hold a curve of their own.</summary>
[SceneData]
public sealed partial class AudioProximityPoint : IAudioProximityPoint
{
    [SceneData] public partial Moveable? Moveable { get; set; }
    [SceneData] public float AudioRolloffDistance { get; set; } = 12;
    [SceneData] public Curve RolloffCurve { get; set; } = Curve.EaseInOut(0, 1, 1, 0);
    [SceneData] public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    public static bool IsValid(IAudioProximityPoint? point) => point?.Moveable.Exists() ?? false;

    public float EvaluateVolume(float position) => Volume * Math.Clamp(RolloffCurve.Evaluate(position / AudioRolloffDistance), 0, 1);
}

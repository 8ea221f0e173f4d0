namespace Stagehand;

/// <summary>A way through space over time, for a <see cref="MotionPlayer"/>. Positions are relative to the parent of whoever goes it.</summary>
public sealed partial class MotionClip : DataAsset
{
    [SceneData] public Curve X { get; set; } = new();
    [SceneData] public Curve Y { get; set; } = new();
    [SceneData] public Curve Z { get; set; } = new();

    /// <summary>Whether the clip begins again at its end.</summary>
    [SceneData] public bool Loops { get; set; }

    /// <summary>The length of the clip in seconds, up to the last key of all.</summary>
    public float Length => Math.Max(X.EndTime, Math.Max(Y.EndTime, Z.EndTime));

    public Vector3 Evaluate(float time) => new(X.Evaluate(time), Y.Evaluate(time), Z.Evaluate(time));
}

namespace DezoDrawing;

/// <summary>How fast a finger goes, without its trembling.</summary>
public struct LineVelocity
{
    public float Average, Current, Max, Min;
    public Vector2 Position;
    public float Smoothing;

    /// <summary>How fast the finger goes, from 0 for slow to 1 for fast.</summary>
    public readonly float Factor => Math.Clamp((Average - Min) / (Max - Min), 0, 1);

    public void Reset(Vector2 position, float min, float max, float smoothing)
    {
        Average = 0;
        Current = 0;
        Position = position;
        Min = min;
        Max = max;
        Smoothing = smoothing;
    }

    public void Update(Vector2 position)
    {
        // In a game that stands still, nothing is fast. The way counts as soon as time passes.
        if (Clock.Delta <= 0)
            return;
        Average = float.Lerp(Average, Current, Smoothing);
        Current = Vector2.Distance(position, Position) / Clock.Delta;
        Position = position;
    }
}

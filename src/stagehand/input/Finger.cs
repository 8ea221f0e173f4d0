namespace Stagehand;

/// <summary>What a finger does in a frame. The numbers are those that the game's own touch phases share.</summary>
public enum FingerPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Cancelled = 4 }

/// <summary>
/// A finger in this frame. Each press has a number of its own, never used again, so nobody mistakes a new finger for one that
/// left. The position is in pixels of the picture, from its lower left corner.
/// </summary>
public readonly record struct Finger(int Number, FingerPhase Phase, Vector2 Position)
{
    /// <summary>
    /// Whether the finger belongs to somebody until it is lifted; all others leave it alone. See <see cref="Input.TakeFinger"/>.
    /// </summary>
    public bool IsTaken { get; init; }
}

/// <summary>
/// What a touch screen, a script or a test tells about a finger. The source tells fingers apart while they are down; a screen
/// may give it to the next finger again.
/// </summary>
public readonly record struct FingerInput(long Source, FingerPhase Phase, Vector2 Position);

namespace DezoTouch;

/// <summary>What a touch does in this frame. The numbers are those of the engine's fingers.</summary>
public enum TouchPhase { Began = 0, Moved = 1, Stationary = 2, Ended = 3, Cancelled = 4 }

public interface ITouch
{
    TouchPhase Phase { get; }
    Vector2 Position { get; }
}

/// <summary>
/// One press of a finger, from when it comes down until it is lifted. Dispatcher and observers share the same object; the
/// mouse is the touch with the identifier -1.
/// </summary>
public sealed class Touch : ITouch
{
    /// <summary>How far a finger may move during a tap, in inches. Whoever moves farther pulls.</summary>
    public const float TapInches = 0.25f;

    const float TapSeconds = 0.333f;

    Vector2 m_Position;

    public int Identifier { get; set; }
    public TouchPhase Phase { get; set; }

    /// <summary>
    /// Where the finger is, in pixels from the lower left corner of the screen; a point outside counts as the nearest one on its edge.
    /// </summary>
    public Vector2 Position
    {
        get => m_Position;
        set
        {
            DeviceScreen screen = DeviceProfile.Current.Screen;
            value = Vector2.Clamp(value, Vector2.Zero, new(screen.Width, screen.Height));
            if (!IsInitialized)
            {
                InitialPosition = m_Position = value;
                IsInitialized = true;
            }
            PreviousPosition = m_Position;
            m_Position = value;
            DistanceMovedInPixels = Math.Max(DistanceMovedInPixels, Vector2.Distance(value, InitialPosition));
        }
    }

    public Vector2 InitialPosition { get; set; }
    public Vector2 PreviousPosition { get; set; }

    /// <summary>The speed of the finger, in pixels per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Whether a position has been set.</summary>
    public bool IsInitialized { get; set; }

    /// <summary>Whether an observer holds the touch now.</summary>
    public bool IsBound { get; set; }

    /// <summary>Whether some observer has taken the touch at some time; nobody is offered it any more.</summary>
    public bool HasEverBeenBound { get; set; }

    /// <summary>Whether the observers have been told that the touch has ended.</summary>
    internal bool IsOver { get; set; }

    /// <summary>The game time at which the touch began.</summary>
    public float Timestamp { get; set; } = Clock.Now;

    public float Duration => Math.Max(Clock.Now - Timestamp, 0);

    /// <summary>How far from its first position the touch has ever been, not the length of its way.</summary>
    public float DistanceMovedInPixels { get; set; }

    public float MaxDistanceFromInitialPosition => DistanceMovedInPixels;
    public float DistanceMovedInInches => DistanceMovedInPixels / Math.Max(DeviceProfile.Current.Screen.Dpi, 72);
    public bool IsTap => !IsPull && Duration < TapSeconds;

    /// <summary>Whether the finger has moved farther than in a tap, however long it is down.</summary>
    public bool IsPull => DistanceMovedInInches >= TapInches;

    public bool IsBegan => Phase == TouchPhase.Began;
    public bool IsMoved => Phase == TouchPhase.Moved;
    public bool IsStationary => Phase == TouchPhase.Stationary;
    public bool IsEnded => Phase == TouchPhase.Ended;
    public bool IsCancelled => Phase == TouchPhase.Cancelled;
    public bool IsBeganOrMoved => IsBegan || IsMoved;
    public bool IsMovedOrStationary => IsMoved || IsStationary;
    public bool IsCancelledOrEnded => IsCancelled || IsEnded;

    public override string ToString() => $"touch {Identifier} {Phase} at {Position}";
}

namespace DezoStore;

/// <summary>The settings of the gate for grown-ups: whom it lets through, and how long it waits.</summary>
[SceneData]
public sealed partial class StoreParentalLockPrefs
{
    [SceneData] public int MinAge { get; internal set; } = 18;
    [SceneData] public int MaxAge { get; internal set; } = 130;

    /// <summary>The seconds without a touch after which the gate closes; never for 0.</summary>
    [SceneData] public float TimeoutInSeconds { get; internal set; }
}

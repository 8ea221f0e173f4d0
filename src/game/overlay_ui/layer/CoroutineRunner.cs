namespace DezoStore;

/// <summary>Carries the layer's routines, so that they outlive every scene and every view.</summary>
public sealed class CoroutineRunner : Component
{
    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static CoroutineRunner? Instance => Persistent<CoroutineRunner>.Instance;

    public static void Delay(Action? action) => DezoApp.CoroutineRunner.Delay(action);
    public static void DelayForSeconds(float seconds, Action? action) => DezoApp.CoroutineRunner.DelayForSeconds(seconds, action);
}

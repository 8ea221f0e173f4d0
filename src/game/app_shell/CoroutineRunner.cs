using System.Collections;

namespace DezoApp;

/// <summary>Does things a little later, for callers that may be gone by then.</summary>
public sealed class CoroutineRunner : Component
{
    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static CoroutineRunner? Instance => Persistent<CoroutineRunner>.Instance;

    public static void Delay(Action? action) => DelayForSeconds(0.1f, action);

    /// <summary>Never within the call, not even for 0 seconds.</summary>
    public static void DelayForSeconds(float seconds, Action? action) => Instance?.StartRoutine(Run(seconds, action), nameof(DelayForSeconds));

    static IEnumerator Run(float seconds, Action? action)
    {
        yield return Wait.Seconds(seconds);
        action?.Invoke();
    }
}

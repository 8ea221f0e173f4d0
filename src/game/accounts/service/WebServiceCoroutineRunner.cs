using System.Collections;

namespace DezoStore;

/// <summary>Carries the requests to the web service, so that they outlive every scene and every page.</summary>
public sealed class WebServiceCoroutineRunner : Component
{
    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static WebServiceCoroutineRunner? Instance => Persistent<WebServiceCoroutineRunner>.Instance;

    public static void Delay(Action? action) => DelayForSeconds(0.1f, action);
    public static void DelayForSeconds(float seconds, Action? action) => Instance?.StartRoutine(Run(seconds, action), nameof(DelayForSeconds));

    static IEnumerator Run(float seconds, Action? action)
    {
        yield return Wait.Seconds(seconds);
        action?.Invoke();
    }
}

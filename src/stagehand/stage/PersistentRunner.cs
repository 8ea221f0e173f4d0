using System.Collections;

namespace Stagehand;

/// <summary>
/// Carries routines that outlive every scene and whoever starts them.
/// <code>public sealed class ShopRunner : PersistentRunner&lt;ShopRunner&gt;;</code>
/// </summary>
public abstract class PersistentRunner<T> : Component where T : PersistentRunner<T>, new()
{
    /// <summary>The one runner of this class, made on first use. None once the game has begun to quit without one.</summary>
    public static T? Instance => Persistent<T>.Instance;

    /// <summary>Calls the action a moment later, for callers that may be gone by then.</summary>
    public static void Delay(Action? action) => DelayForSeconds(0.1f, action);

    /// <summary>Calls the action after so many seconds, and never within this call, not even for 0.</summary>
    public static void DelayForSeconds(float seconds, Action? action) => Instance?.StartRoutine(Run(seconds, action), nameof(DelayForSeconds));

    static IEnumerator Run(float seconds, Action? action)
    {
        yield return Wait.Seconds(seconds);
        action?.Invoke();
    }
}

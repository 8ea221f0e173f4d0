using System.Collections;

namespace DezoBiz;

/// <summary>Carries routines that go on while the objects they move are switched off.</summary>
public sealed class CoroutineRunner : Component
{
    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static CoroutineRunner? Instance => Persistent<CoroutineRunner>.Instance;

    public static void Delay(Action? action) => DelayForSeconds(0.1f, action);
    public static void DelayForSeconds(float seconds, Action? action) => Instance?.StartRoutine(Run(seconds, action), nameof(DelayForSeconds));

    protected override void Wake() => Transform.SetParent(Controller.Instance?.Transform);

    static IEnumerator Run(float seconds, Action? action)
    {
        yield return Wait.Seconds(seconds);
        action?.Invoke();
    }
}

using System.Collections;

namespace DezoCrew.Utils.Coroutines;

/// <summary>Carries what takes the crew longer than a frame, across every change of scene.</summary>
public sealed class CoroutineRunner : Component
{
    CoroutineGroupHelper? m_GroupHelper;

    /// <summary>Made on first use. None once the game has begun to quit without one.</summary>
    public static CoroutineRunner? Instance => Persistent<CoroutineRunner>.Instance;

    public CoroutineGroupHelper GroupHelper => m_GroupHelper ??= new(this);

    /// <summary>Runs it together with all others of that group. The answer can be waited for.</summary>
    public Routine? StartGroupedCoroutine(string groupId, IEnumerator routine) => GroupHelper.Run(groupId, routine);

    public void StopGroupedCoroutine(string groupId) => GroupHelper.StopCoroutine(groupId);
    public void StopAllGroupedCoroutines() => GroupHelper.StopAllCoroutines();

    public static void Delay(float seconds, Action? action) => Instance?.StartRoutine(DelayAsync(seconds, action));

    // There is one in other areas, too.
    protected override void Wake() => SceneObject.Name = GetType().FullName!;

    static IEnumerator DelayAsync(float seconds, Action? action)
    {
        yield return Wait.Seconds(seconds);
        action?.Invoke();
    }
}

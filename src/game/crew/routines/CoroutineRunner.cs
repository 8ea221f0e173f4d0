using System.Collections;

namespace DezoCrew.Utils.Coroutines;

/// <summary>Runs what takes the crew longer than a frame, across every change of scene.</summary>
public sealed class CoroutineRunner : PersistentRunner<CoroutineRunner>
{
    CoroutineGroupHelper? m_GroupHelper;

    public CoroutineGroupHelper GroupHelper => m_GroupHelper ??= new(this);

    /// <summary>Runs a routine together with all others of its group. The answer can be waited for.</summary>
    public Routine? StartGroupedCoroutine(string groupId, IEnumerator routine) => GroupHelper.Run(groupId, routine);

    public void StopGroupedCoroutine(string groupId) => GroupHelper.StopCoroutine(groupId);
    public void StopAllGroupedCoroutines() => GroupHelper.StopAllCoroutines();

    public static void Delay(float seconds, Action? action) => DelayForSeconds(seconds, action);

    // Other areas have a runner of the same name.
    protected override void Wake() => SceneObject.Name = GetType().FullName!;
}

/*
 * Runs routines one after another in an endless loop that the constructor starts. RunNext fills
 * the current slot or, while a task runs, the next one; Run carries out the current task, moves
 * the waiting one up and, when none is left, calls the stored action. OpenView and CloseIfNotBusy
 * pass through the same slots, so they wait for the task that runs.
 */
using System.Collections;

namespace DezoStore;

/// <summary>The one loop that carries out what the layer over the scenes does. What fails ends only its own task.</summary>
public sealed partial class CoordinatorRunner : ICoordinatorRunner
{
    IEnumerator? m_CurrentTask, m_NextTask;
    Action? m_InvokeActionAfterCurrentTask;
    bool m_StartedRunning;

    public CoordinatorRunner(IRootViewController? rootViewController)
    {
        m_RootViewController = rootViewController;
        CoroutineRunner.Instance?.StartRoutine(Run());
    }

    public Action? OnStartedRunning { get; set; }
    public Action? OnStoppedRunning { get; set; }

    public bool IsBusy { get; private set; }
    public bool IsOpen => m_ViewLoaders.Count > 0;
    public bool IsBusyOrOpen => IsBusy || IsOpen;

    public void RunNext(Coordinator coordinator) => RunNext(coordinator.Coroutine);

    public void RunNext(IEnumerator routine)
    {
        if (m_NextTask is not null)
        {
            StoreContext.Store.Error("[CoordinatorRunner] Cannot run coordinator/coroutine. A task is already pending.");
        }
        else if (m_CurrentTask is not null)
        {
            // A flow that calls OpenView from its own routine lands here, as
            // ParentalLockCoordinator does: the view opens once that routine has ended.
            m_NextTask = routine;
        }
        else
        {
            m_CurrentTask = routine;
            IsBusy = true;
            StartRunning();
        }
    }

    public IEnumerator RunAsCoroutine(Coordinator coordinator) => RunAsCoroutine(coordinator.Coroutine);

    public IEnumerator RunAsCoroutine(IEnumerator routine)
    {
        yield return CoroutineRunner.Instance?.StartRoutine(routine);
    }

    public void CloseIfNotBusy(Action? action, bool animateLastView)
    {
        m_InvokeActionAfterCurrentTask = action;
        CloseIfNotBusy(animateLastView);
    }

    public void CloseIfNotBusy(bool animateLastView = false) => RunNext(Open(null, animated: true, keepPrevious: false, animateLastView));

    IEnumerator Run()
    {
        while (true)
        {
            while (m_CurrentTask is null)
                yield return null;
            // A routine of its own: when it fails, the loop goes on.
            yield return RunAsCoroutine(m_CurrentTask);
            (m_CurrentTask, m_NextTask) = (m_NextTask, null);
            // IsBusy stays true from a task to the one that waited, with no stop in between.
            if (m_CurrentTask is not null)
                continue;
            IsBusy = false;
            if (m_InvokeActionAfterCurrentTask is { } action)
            {
                // Cleared before the call, so that a new action stored by this one isn't lost.
                m_InvokeActionAfterCurrentTask = null;
                Log.Guard(action, this);
            }
            if (m_CurrentTask is null)
                StopRunning();
        }
    }

    void StartRunning()
    {
        if (m_StartedRunning)
            return;
        m_StartedRunning = true;
        TopView?.IsBusy = true;
        // For a first view this is raised before it opens, and OnStoppedRunning only after it has
        // closed, because IsOpen is true when the opening ends.
        if (!IsOpen)
            Log.GuardEach(OnStartedRunning, static handler => handler());
    }

    void StopRunning()
    {
        if (!m_StartedRunning)
            return;
        m_StartedRunning = false;
        // The view on top may be another than at the start, such as one that a close has
        // uncovered.
        TopView?.IsBusy = false;
        if (!IsOpen)
            Log.GuardEach(OnStoppedRunning, static handler => handler());
    }
}

namespace Stagehand;

/// <summary>
/// How a game begins: one list of steps, in order, around its first scene. A step that fails is logged and the next one
/// goes on, so that a broken service costs the child only that service.
/// </summary>
public sealed record StartPlan
{
    /// <summary>The steps before the first scene. Nothing of the game exists yet when they run.</summary>
    public Action[] BeforeFirstScene { get; init; } = [];

    public required string FirstScene { get; init; }

    /// <summary>The steps after the first scene. Its objects have woken by then; none has started.</summary>
    public Action[] AfterFirstScene { get; init; } = [];

    /// <summary>Carries out the plan within this call. Without its first scene the game can't begin: ask the answer for its error.</summary>
    public SceneLoad Run()
    {
        RunAll(BeforeFirstScene);
        SceneLoad load = new(FirstScene, isFirst: true);
        load.Finish();
        RunAll(AfterFirstScene);
        return load;
    }

    static void RunAll(Action[] steps)
    {
        foreach (Action step in steps)
            Log.Guard(step);
    }
}

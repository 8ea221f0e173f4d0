namespace DezoApp.Content;

/// <summary>How time passes in a content.</summary>
public sealed partial class TimeManager : EngineSettings
{
    static readonly PerSession<TimeManager?> s_Default = new();

    /// <summary>Seconds from one fixed step to the next.</summary>
    [SceneData] internal float m_FixedTimestep;

    /// <summary>No frame counts for more seconds than this.</summary>
    [SceneData] internal float m_MaximumAllowedTimestep;

    [SceneData] internal float m_TimeScale;

    /// <summary>The settings as they were when the game began.</summary>
    public static TimeManager? DefaultTimeManager
    {
        get => s_Default.Value;
        set => s_Default.Value = value;
    }

    public static void CreateDefaultTimeManager() => DefaultTimeManager ??= Snapshot<TimeManager>(nameof(DefaultTimeManager));

    public override void Pull()
    {
        m_FixedTimestep = Clock.FixedDelta;
        m_MaximumAllowedTimestep = Clock.LongestDelta;
        m_TimeScale = Clock.Scale;
    }

    public override void Push()
    {
        Clock.FixedDelta = m_FixedTimestep;
        Clock.LongestDelta = m_MaximumAllowedTimestep;
        Clock.Scale = m_TimeScale;
    }

    protected override void Reset()
    {
        m_TimeScale = 1;
        m_FixedTimestep = 0.02f;
        m_MaximumAllowedTimestep = 0.3333333f;
    }
}

namespace Stagehand;

/// <summary>
/// All the kinds of time that the game can ask for. Game time moves once a frame, by exactly one frame's length, however long the frame
/// really took: springs and fades count frames. It can be read from any thread.
/// </summary>
public static class Clock
{
    static double s_Now;
    static double s_FixedNow;
    static double s_FixedDebt;
    static TimeSource s_Source = new SystemTimeSource();

    /// <summary>Game time in seconds; it stands still while <see cref="Scale"/> is 0.</summary>
    public static float Now => (float)Volatile.Read(ref s_Now);

    internal static double PreciseNow => s_Now;

    /// <summary>How many seconds game time moved with this frame; in a fixed step, the length of the step.</summary>
    public static float Delta { get; private set; }

    /// <summary>How many seconds time moved with this frame, whatever <see cref="Scale"/> is.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary>The time of the latest fixed step.</summary>
    public static float FixedNow => (float)s_FixedNow;

    /// <summary>The length of a fixed step, in seconds of game time.</summary>
    public static float FixedDelta
    {
        get;
        set => field = value > 0 ? value : throw new EngineException($"A fixed step of {value} s would never end; it must be above 0.");
    } = 0.02f;

    /// <summary>The most seconds that a frame counts for, however few frames a second the game asks for.</summary>
    public static float LongestDelta
    {
        get;
        set => field = value > 0 ? value : throw new EngineException($"Time would stand still if no frame were longer than {value} s; set Clock.Scale to 0 for that.");
    } = 0.3333333f;

    /// <summary>How fast game time passes; 0 stops it.</summary>
    public static float Scale
    {
        get;
        set => field = value > 0 ? Math.Min(value, 100) : 0;
    } = 1;

    /// <summary>Frames a second that the game asks for, or -1 for the usual 60.</summary>
    public static int TargetFrameRate { get; set; } = -1;

    /// <summary>Frames since the session began; the first is 1.</summary>
    public static int Frame { get; private set; }

    /// <summary>Seconds of real time since the session began, read anew at each call.</summary>
    public static double Real => s_Source.Seconds;

    public static DateTime UtcNow => s_Source.UtcNow;
    public static DateTime LocalNow => TimeZoneInfo.ConvertTimeFromUtc(UtcNow, s_Source.Zone);

    /// <summary>The moment, as UTC, at which the device's clock shows a time. What is UTC already stays as it is.</summary>
    public static DateTime ToUtc(DateTime time) => time.Kind == DateTimeKind.Unspecified
        ? DateTime.SpecifyKind(time - s_Source.Zone.GetUtcOffset(time), DateTimeKind.Utc)
        : time.ToUniversalTime();

    /// <summary>The real length of one frame, in seconds.</summary>
    public static double FrameLength => 1.0 / (TargetFrameRate > 0 ? TargetFrameRate : 60);

    internal static void Begin(TimeSource source)
    {
        s_Source = source;
        s_Now = 0;
        s_FixedNow = 0;
        s_FixedDebt = 0;
        Frame = 0;
        Delta = 0;
        UnscaledDelta = 0;
        FixedDelta = 0.02f;
        LongestDelta = 0.3333333f;
        Scale = 1;
        TargetFrameRate = -1;
    }

    internal static void BeginFrame()
    {
        Frame++;
        s_Source.FramePassed(FrameLength);
        double delta = ScaledLength;
        UnscaledDelta = (float)FrameLength;
        Delta = (float)delta;
        s_FixedDebt += delta;
        Volatile.Write(ref s_Now, s_Now + delta);
    }

    /// <summary>Moves fixed time on by one step, if one is due.</summary>
    internal static bool TakeFixedStep()
    {
        // A hair of tolerance: sums of frame lengths must not lose a step to rounding.
        if (s_FixedDebt < FixedDelta * 0.9999)
            return false;
        s_FixedDebt -= FixedDelta;
        s_FixedNow += FixedDelta;
        Delta = FixedDelta;
        return true;
    }

    internal static void EndFixedSteps() => Delta = (float)ScaledLength;

    static double ScaledLength => Math.Min(FrameLength, LongestDelta) * Scale;
}

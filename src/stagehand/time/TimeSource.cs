using System.Diagnostics;

namespace Stagehand;

/// <summary>Where real time comes from. The session reads it in one place, so whoever runs a session decides what time it is.</summary>
public abstract class TimeSource
{
    /// <summary>Seconds since the source was made.</summary>
    public abstract double Seconds { get; }

    public abstract DateTime UtcNow { get; }

    /// <summary>The time zone whose local time the game shows.</summary>
    public virtual TimeZoneInfo Zone => TimeZoneInfo.Local;

    /// <summary>Told once for every frame, with the frame's nominal length.</summary>
    internal virtual void FramePassed(double seconds) { }
}

/// <summary>The clock on the wall.</summary>
public sealed class SystemTimeSource : TimeSource
{
    readonly long m_Start = Stopwatch.GetTimestamp();

    public override double Seconds => Stopwatch.GetElapsedTime(m_Start).TotalSeconds;
    public override DateTime UtcNow => DateTime.UtcNow;
}

/// <summary>Time that passes only with the frames, so that the same run happens again, as fast as it can be computed.</summary>
public sealed class SteppedTimeSource(DateTime start) : TimeSource
{
    double m_Seconds;

    public SteppedTimeSource() : this(new DateTime(2030, 5, 1, 10, 0, 0, DateTimeKind.Utc)) { }

    public override double Seconds => m_Seconds;
    public override DateTime UtcNow => start.AddSeconds(m_Seconds);
    public override TimeZoneInfo Zone => DeviceZone;

    /// <summary>The time zone in which the device is.</summary>
    public TimeZoneInfo DeviceZone { get; set; } = TimeZoneInfo.Utc;

    /// <summary>
    /// How much real time each frame lets pass while somebody waits for a server: half a minute of frames would be over before any has
    /// answered. With the length of a frame, whoever answers has as long as when somebody plays.
    /// </summary>
    public TimeSpan Patience { get; set; } = TimeSpan.FromMilliseconds(3);

    /// <summary>Lets time pass outside the frames: a night between two sessions, or a hitch.</summary>
    public void Skip(TimeSpan time) => m_Seconds += time.TotalSeconds;

    internal override void FramePassed(double seconds) => m_Seconds += seconds;
}

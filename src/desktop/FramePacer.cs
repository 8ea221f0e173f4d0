namespace Desktop;

/// <summary>
/// Decides how many steps the game takes before each picture that the screen shows, so that it plays at its own speed on
/// every screen. Pictures are counted by the screen's refreshes, not by the clock: clocks jitter, and a jitter near a step's edge
/// would show as 0 steps here and 2 there.
/// </summary>
public sealed class FramePacer
{
    /// <summary>How many steps more than usual the game takes at most after a single hitch. It lets the rest go.</summary>
    const int MostStepsToCatchUp = 2;

    /// <summary>The longest time for a picture, in seconds, that the game makes up for where every picture is slow. Beyond that it lets steps go: they take time, too, and must not pile up.</summary>
    const double LongestPicture = 0.5;

    /// <summary>The factor by which the usual number of steps shrinks with each picture that takes fewer, so that slow pictures are remembered for a while.</summary>
    const double Remembering = 0.97;

    /// <summary>The share by which a screen can be off and still set the pace itself: nobody sees that 59.94 isn't 60, but all see a skipped frame.</summary>
    const double CloseEnough = 0.01;

    /// <summary>The part of the difference by which the expected time follows the real one with each picture.</summary>
    const double Following = 0.1;

    /// <summary>Seconds by which the late pictures have to outweigh those in time. No scene loads for so long.</summary>
    const double Patience = 3;

    double m_Expected = double.NaN;
    double m_Drift;
    double m_Due;
    double m_Usual;
    double m_Late;

    /// <summary>How many pictures the screen shows in a second.</summary>
    public double RefreshRate { get; set; } = 60;

    /// <summary>Whether most pictures have been late for a while: drawing them takes this machine too long.</summary>
    public bool IsBehind => m_Late >= Patience;

    double Period => 1 / RefreshRate;

    /// <summary>
    /// Seconds to sleep before the next picture. 0 as long as the screen itself holds the program back; a driver without
    /// vertical sync doesn't, nor does a covered window on some desktops.
    /// </summary>
    public double SecondsToWait(double now) => m_Expected - now > Period / 4 ? m_Expected - now : 0;

    /// <summary>The steps due before the picture that is drawn now.</summary>
    public int Advance(double now, double stepsPerSecond)
    {
        double perRefresh = Snap(stepsPerSecond / RefreshRate);
        if (double.IsNaN(m_Expected))
        {
            m_Expected = now + Period;
            m_Drift = 0;
            m_Due = 0;
            m_Usual = 0;
            m_Late = 0;
            return 1;
        }

        double late = (now - m_Expected) / Period;
        double refreshes = late > 0.75 ? 1 + Math.Round(late) : 1;
        m_Expected += refreshes * Period;
        refreshes += Follow(now + Period, refreshes);

        m_Due += refreshes * perRefresh;
        // Thirds and twelfths must not lose a step to rounding.
        int steps = (int)(m_Due + 1e-6);
        m_Due -= steps;
        int inTime = (int)Math.Ceiling(perRefresh);
        // A single hitch weighs little, however long it is.
        double weight = Math.Min(refreshes * Period, LongestPicture);
        m_Late = Math.Max(0, m_Late + (steps > inTime ? weight : -weight));
        int most = Math.Max(inTime, (int)m_Usual) + MostStepsToCatchUp;
        m_Usual = Math.Min(Math.Max(steps, m_Usual * Remembering), LongestPicture * stepsPerSecond);
        return Math.Min(steps, most);
    }

    /// <summary>Begins anew, as after a pause: nothing of the time before counts.</summary>
    public void Reset() => m_Expected = double.NaN;

    /// <summary>
    /// Moves the expected time towards the real one and returns the refreshes that this has uncovered, when the screen is
    /// in truth slower or faster than it says.
    /// </summary>
    double Follow(double real, double refreshes)
    {
        double correction = (real - m_Expected) * Following;
        m_Expected += correction;
        m_Drift += correction;
        m_Drift -= Math.CopySign(Math.Min(Math.Abs(m_Drift), CloseEnough * Period * refreshes), m_Drift);
        if (Math.Abs(m_Drift) < Period)
            return 0;
        double uncovered = Math.Sign(m_Drift);
        m_Drift -= uncovered * Period;
        return uncovered;
    }

    static double Snap(double perRefresh)
    {
        double whole = perRefresh >= 1 ? Math.Round(perRefresh) : 1 / Math.Round(1 / perRefresh);
        return Math.Abs(perRefresh / whole - 1) < CloseEnough ? whole : perRefresh;
    }
}

/*
 * Measures the real frame rate in a coroutine and shows a smoothed average with the lowest value
 * that average has reached. StartSampling resets the figures and starts UpdateFPS, which turns
 * WarmingUp into Sampling. StopSampling or closing the window leads to Done, and DrawContents
 * picks figures and button by that state.
 */
using System.Collections;
using System.Globalization;

namespace DezoDebug;

/// <summary>How many frames a second the game asks for, and how many it really gets.</summary>
public sealed class FrameRateStatsWindow : ClientWindow
{
    public enum SamplingState { Unavailable, WarmingUp, Sampling, Done }

    /// <summary>How much each new frame counts in the average.</summary>
    public const float SAMPLING_SPEED = 0.02f;

    /// <summary>Frames before the lowest value is taken seriously.</summary>
    public const float MIN_SAMPLES = 100;

    int m_SampledFrames;
    double m_LastFrame;

    public float AvgFPS { get; private set; }
    public float MinFPS { get; private set; } = float.PositiveInfinity;
    public SamplingState State { get; private set; }

    public static int TargetFrameRate => Clock.TargetFrameRate == -1 ? 60 : Clock.TargetFrameRate;
    public bool HasStarted => State is SamplingState.WarmingUp or SamplingState.Sampling;
    public bool HasSampled => State is SamplingState.Sampling or SamplingState.Done;

    protected override string ClientName => "Frame Rate Stats";
    protected override string Title => $"FPS Stats: {State}";

    public void StartSampling()
    {
        SetState(SamplingState.WarmingUp);
        m_SampledFrames = 0;
        AvgFPS = 1 / Clock.UnscaledDelta;
        MinFPS = float.PositiveInfinity;
        // An earlier UpdateFPS has to end before the next begins, or two would feed the same
        // average and frame count.
        StopAllRoutines();
        StartRoutine(UpdateFPS());
    }

    public void StopSampling()
    {
        StopAllRoutines();
        // After a stop during the warm-up MinFPS is still infinite, so the average stands in as a
        // value that can be shown.
        MinFPS = MathF.Min(MinFPS, AvgFPS);
        SetState(SamplingState.Done);
    }

    public void SetState(SamplingState state) => State = state;

    protected override void Start()
    {
        base.Start();
        // These are pixels, while the window lives in panel units. At 1920 x 1080 and scale 2 it
        // starts at (1620, 980), and ClampToScreen pulls it to (660, 440), still the lower right
        // corner.
        WindowRect = new(Session.Current.Picture.Width - 300, Session.Current.Picture.Height - 100, 300, 100);
    }

    protected override void Disabled()
    {
        base.Disabled();
        StopSampling();
    }

    protected override void DrawContents()
    {
        Gui.FlexibleSpace();
        using (Gui.Row())
        {
            DrawStat("Target:", TargetFrameRate);
            if (HasSampled)
            {
                DrawStat("Avg:", AvgFPS);
                DrawStat("Min:", MinFPS);
            }
        }
        if (HasStarted)
        {
            if (Gui.Button("Stop", WindowRect.Width - 16))
                StopSampling();
        }
        else if (Gui.Button("Start", WindowRect.Width - 16))
        {
            StartSampling();
        }
        Gui.FlexibleSpace();
    }

    static void DrawStat(string caption, float value)
    {
        Gui.Label(string.Create(CultureInfo.InvariantCulture, $"{caption}{value:0.0}"));
        Gui.Space(1);
    }

    IEnumerator UpdateFPS()
    {
        m_LastFrame = Clock.Real;
        while (true)
        {
            yield return null;
            if (!IsOpen)
            {
                SetState(SamplingState.Done);
                yield break;
            }
            // Game time moves evenly however long a frame takes; what is measured here is real.
            double now = Clock.Real;
            // One slow frame moves the average little: at 60, a frame of 0.05 s (20 a second)
            // gives 60 + (20 - 60) * 0.02 = 59.2. The floor of 0.0001 s prevents a division by
            // zero.
            AvgFPS += ((float)(1 / Math.Max(now - m_LastFrame, 0.0001)) - AvgFPS) * SAMPLING_SPEED;
            m_LastFrame = now;
            // The count runs from 0 to 100 inclusive, so 101 frames settle the average before it
            // can lower MinFPS.
            if (m_SampledFrames <= MIN_SAMPLES)
            {
                m_SampledFrames++;
                continue;
            }
            MinFPS = MathF.Min(MinFPS, AvgFPS);
            SetState(SamplingState.Sampling);
        }
    }
}

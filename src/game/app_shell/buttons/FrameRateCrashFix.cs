namespace DezoApp;

/// <summary>
/// Lowers the frame rate while the game is in the background: it needs fewer frames there, and some devices end a game that asks for more.
/// </summary>
public sealed class FrameRateCrashFix : Component
{
    const int PausedFrameRate = 30;

    static readonly PerSession<FrameRateCrashFix?> s_Instance = new();
    int m_FrameRate;

    public static FrameRateCrashFix Instance
    {
        get
        {
            if (!s_Instance.Value.Exists())
            {
                SceneObject home = new("FrameRateCrashFix Singleton");
                home.KeepAcrossLoads();
                s_Instance.Value = home.Add<FrameRateCrashFix>();
            }
            return s_Instance.Value;
        }
    }

    /// <summary>Makes the instance, as a step of the game's beginning.</summary>
    public static void TryGettingInstance() => _ = Instance;

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            (m_FrameRate, Clock.TargetFrameRate) = (Clock.TargetFrameRate, PausedFrameRate);
        else if (Clock.TargetFrameRate == PausedFrameRate)
            Clock.TargetFrameRate = m_FrameRate;
    }
}

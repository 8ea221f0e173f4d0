namespace DezoApp;

/// <summary>A game in the background needs fewer frames, and some devices end one that asks for more.</summary>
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

    /// <summary>A step of the game's beginning.</summary>
    public static void TryGettingInstance() => _ = Instance;

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            (m_FrameRate, Clock.TargetFrameRate) = (Clock.TargetFrameRate, PausedFrameRate);
        else if (Clock.TargetFrameRate == PausedFrameRate)
            Clock.TargetFrameRate = m_FrameRate;
    }
}

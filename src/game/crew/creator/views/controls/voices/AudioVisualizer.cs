using System.Collections;
using DezoUtils;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Bars that dance for as long as a voice is heard: a wave that runs along them and, now and then, a shape that was drawn for them.</summary>
public sealed partial class AudioVisualizer : Component
{
    readonly List<AudioVisualizerBar> m_Bars = [];
    RandomArrayIndex? m_NextWave;
    RandomArrayIndex? m_NextFrameInterval;
    Routine? m_Timeout;
    Color? m_Colour;
    bool m_IsDancing;

    /// <summary>Where the row of bars begins. It goes towards <see cref="To"/>, and its last bar stands a step before that.</summary>
    [SceneData] public partial Transform? From { get; set; }
    [SceneData] public partial Transform? To { get; set; }
    [SceneData] public int Quantity { get; set; } = 10;

    /// <summary>The bar that all others are copied from; it goes as soon as they are there.</summary>
    [SceneData] public partial AudioVisualizerBar? BarTemplate { get; set; }
    [SceneData] public AudioVisualizerWave[] Waves { get; set; } = [];

    /// <summary>The numbers of frames from one shape to the next; they take turns.</summary>
    [SceneData] public int[] WaveFrameIntervals { get; set; } = [];

    /// <summary>How fast the wave runs along the bars, in radians a second.</summary>
    [SceneData] public float BaseWaveFrequency { get; set; }
    [SceneData] public float BaseWaveAmplitude { get; set; }

    /// <summary>How much the wave differs from bar to bar, in radians.</summary>
    [SceneData] public float BaseWaveOffset { get; set; }

    public IReadOnlyList<AudioVisualizerBar> Bars => m_Bars;
    public bool IsActive { get; private set; }
    public bool IsInitialized { get; private set; }
    public float CurrentTime { get; private set; }

    /// <summary>The frames since the last shape.</summary>
    public int FrameStack { get; private set; }
    public int CurrentFrameInterval { get; private set; }

    /// <summary>Makes the bars. They dance until somebody stops them.</summary>
    public void Initialize()
    {
        if (IsInitialized || BarTemplate is not { } template)
            return;
        IsInitialized = m_IsDancing = true;
        (Vector3 from, Vector3 to) = (From?.Position ?? Transform.Position, To?.Position ?? Transform.Position);
        for (int i = 0; i < Quantity; i++)
        {
            AudioVisualizerBar bar = template.Copy(template.SceneObject.Parent);
            bar.Transform.Position = Vector3.Lerp(from, to, (float)i / Quantity);
            bar.Name = "audioVisualizerBar";
            bar.Initialize();
            m_Bars.Add(bar);
        }
        template.SceneObject.IsActive = false;
        template.SceneObject.Destroy();
        if (Waves.Length > 0)
            m_NextWave = new(Waves.Length);
        if (WaveFrameIntervals.Length > 0)
            CurrentFrameInterval = WaveFrameIntervals[(m_NextFrameInterval = new(WaveFrameIntervals.Length)).Advance()];
        if (m_Colour is { } colour)
            SetColour(colour);
    }

    /// <summary>Dances for so many seconds, or lets the bars sink at once.</summary>
    public void SetActive(bool active, float timeout)
    {
        Initialize();
        IsActive = active;
        m_IsDancing = active;
        CurrentTime = 0;
        if (active)
            Deactivate(timeout);
    }

    /// <summary>Stops in so many seconds, whatever was said before.</summary>
    public void Deactivate(float timeout)
    {
        m_Timeout?.Stop();
        m_Timeout = StartRoutine(DeactivateAfter(timeout));
    }

    /// <summary>Colours all bars, also those that are made later.</summary>
    public void SetColour(Color color)
    {
        m_Colour = color;
        foreach (AudioVisualizerBar bar in m_Bars)
            bar.SetColor(color);
    }

    /// <summary>Ends a dance that was to last for some time: nobody would stop it later.</summary>
    protected override void Disabled()
    {
        if (IsActive)
            IsActive = m_IsDancing = false;
    }

    protected override void Update()
    {
        if (m_IsDancing)
        {
            PlayBaseWave();
            PlayWaves();
        }
        foreach (AudioVisualizerBar bar in m_Bars)
            bar.UpdateBar();
    }

    IEnumerator DeactivateAfter(float timeout)
    {
        yield return Wait.Seconds(timeout);
        SetActive(false, 0);
    }

    void PlayBaseWave()
    {
        CurrentTime -= Clock.Delta * BaseWaveFrequency;
        for (int i = 0; i < m_Bars.Count; i++)
            m_Bars[i].SetMagnitude(Math.Clamp(MathF.Sin(CurrentTime + BaseWaveOffset * i), 0, 1) * BaseWaveAmplitude);
    }

    void PlayWaves()
    {
        if (m_NextWave is null || m_NextFrameInterval is null || ++FrameStack < CurrentFrameInterval)
            return;
        FrameStack = 0;
        CurrentFrameInterval = WaveFrameIntervals[m_NextFrameInterval.Advance()];
        AudioVisualizerWave wave = Waves[m_NextWave.Advance()];
        for (int i = 0; i < m_Bars.Count; i++)
            m_Bars[i].SetMagnitude(wave.GetValue(i));
    }
}

/// <summary>A shape for all bars, from 0 to 1 for each.</summary>
[SceneData]
public readonly partial record struct AudioVisualizerWave(float[] Values)
{
    public float GetValue(int index) => Values is not null && index < Values.Length ? Values[index] : 0;
}

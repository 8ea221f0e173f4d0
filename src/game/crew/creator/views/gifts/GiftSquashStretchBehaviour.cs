using DezoAudio;

namespace DezoCrew.Creator.Views;

/// <summary>Lets something swell and shrink along a curve, again and again. Whoever owns it steps it; its shader does the rest.</summary>
public sealed partial class GiftSquashStretchBehaviour : Component
{
    const string TriggerAudio = "Trigger";

    static readonly int s_BulgePropertyId = ShaderProperty.Id("_Bulge");

    PropertyBlock? m_PropertyBlock;
    float m_Timer;
    bool m_EventFired;

    /// <summary>Raised once in each run, shortly before its end.</summary>
    public event Action? OnAnimationWillComplete;

    [SceneData] public Curve AnimationCurve { get; set; } = new();

    /// <summary>How long one run takes, in seconds.</summary>
    [SceneData] public float AnimationTime { get; set; }

    /// <summary>How swollen it is where the curve is 0, and where it is 1.</summary>
    [SceneData] public Vector2 MinMaxSquashStretch { get; set; }

    /// <summary>The pause between two runs, in seconds; <see cref="AnimationTimeVariance"/> says how much shorter or longer it can be.</summary>
    [SceneData] public float TimeBetweenAnimation { get; set; } = 1;
    [SceneData] public Vector2 AnimationTimeVariance { get; set; } = new(-0.5f, 0.5f);
    [SceneData] public bool IsLooping { get; set; } = true;

    /// <summary>How much of a run is over when <see cref="OnAnimationWillComplete"/> comes, from 0 to 1.</summary>
    [SceneData] public float EventFireTime { get; set; } = 0.75f;
    [SceneData, FindBelow] public partial AudioSet? AudioSet { get; set; }
    [SceneData, FindBelow] public partial MeshRenderer? Renderer { get; set; }

    public bool IsAnimating { get; private set; }

    /// <summary>How far the run has come, from 0 to 1.</summary>
    public float CurrentAnimationTimestep { get; private set; }

    /// <summary>Whether it all ends with this run.</summary>
    public bool ShouldStop { get; private set; }

    /// <summary>How swollen it is now.</summary>
    internal float Bulge => float.Lerp(MinMaxSquashStretch.X, MinMaxSquashStretch.Y, AnimationCurve.Evaluate(CurrentAnimationTimestep));

    public void Trigger()
    {
        if (IsAnimating)
            return;
        Rewind();
        (IsAnimating, ShouldStop) = (true, false);
    }

    public void Stop(bool stopImmediately)
    {
        if (!IsAnimating)
            return;
        if (!stopImmediately)
        {
            ShouldStop = true;
            return;
        }
        Rewind();
        IsAnimating = false;
    }

    /// <summary>Moves the run on by one frame.</summary>
    public void UpdateSquashStretch()
    {
        if (!IsAnimating)
            return;
        m_Timer += Clock.Delta;
        if (m_Timer < AnimationTime)
        {
            if (CurrentAnimationTimestep == 0 && SceneObject.IsActiveInTree)
                AudioSet?.Play(TriggerAudio);
            CurrentAnimationTimestep = m_Timer / AnimationTime;
            UpdateRenderer(Bulge);
        }
        if (m_Timer >= AnimationTime * EventFireTime && !m_EventFired)
        {
            m_EventFired = true;
            OnAnimationWillComplete?.Invoke();
        }
        if (m_Timer < AnimationTime)
            return;
        if (!IsLooping || ShouldStop)
            Stop(stopImmediately: true);
        else if (m_Timer >= AnimationTime + TimeBetweenAnimation + Chance.Range(AnimationTimeVariance.X, AnimationTimeVariance.Y))
            Rewind();
    }

    public void UpdateRenderer(float value) => UpdateRenderer(Renderer, ref m_PropertyBlock, value);

    internal static void UpdateRenderer(MeshRenderer? renderer, ref PropertyBlock? block, float value)
    {
        if (renderer is null)
            return;
        block ??= new();
        renderer.GetProperties(block);
        block.SetFloat(s_BulgePropertyId, value);
        renderer.SetProperties(block);
    }

    void Rewind()
    {
        m_Timer = 0;
        m_EventFired = false;
        CurrentAnimationTimestep = 0;
    }
}

/// <summary>Swells with another thing.</summary>
public sealed partial class GiftSquashStretchFollower : Component
{
    PropertyBlock? m_PropertyBlock;

    [SceneData] public partial GiftSquashStretchBehaviour? Driver { get; set; }
    [SceneData, FindBelow] public partial MeshRenderer? Renderer { get; set; }

    /// <summary>Takes over how swollen the other thing is in this frame.</summary>
    public void UpdateFollower()
    {
        if (Driver is { IsAnimating: true } driver)
            UpdateRenderer(driver.Bulge);
    }

    public void UpdateRenderer(float value) => GiftSquashStretchBehaviour.UpdateRenderer(Renderer, ref m_PropertyBlock, value);
}

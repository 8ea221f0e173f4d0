using System.Collections;

namespace DezoStore;

/// <summary>A small movement beside a view.</summary>
public interface IViewAnimation
{
    float Duration { get; set; }

    /// <summary>Runs the animation, and begins anew when it runs already.</summary>
    void RunAnimation(Action? onComplete = null);

    IEnumerator RunAnimationAsync();
}

/// <summary>What all small movements beside a view have in common; how they move is up to each.</summary>
public abstract partial class AbstractViewAnimation : Component, IViewAnimation
{
    Routine? m_Animation;
    View? m_View;

    [SceneData] public float Duration { get; set; }

    protected View? View => m_View = m_View.OrNull() ?? FindAbove<View>();

    public void RunAnimation(Action? onComplete = null)
    {
        m_Animation?.Stop();
        m_Animation = StartRoutine(RunAnimationAsync(onComplete));
    }

    public IEnumerator RunAnimationAsync() => RunAnimationAsync(null);

    public abstract IEnumerator RunAnimationAsync(Action? onComplete);
}

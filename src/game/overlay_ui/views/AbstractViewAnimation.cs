using System.Collections;

namespace DezoStore;

/// <summary>A small movement of a part of a view, which runs whenever somebody asks for it.</summary>
public interface IViewAnimation
{
    float Duration { get; set; }

    /// <summary>Runs the animation, and begins anew when it runs already.</summary>
    void RunAnimation(Action? onComplete = null);

    IEnumerator RunAnimationAsync();
}

/// <summary>The base of all small movements of parts of a view. How they move is up to each.</summary>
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

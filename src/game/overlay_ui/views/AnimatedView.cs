using System.Collections;

namespace DezoStore;

/// <summary>Stands beside an animated view and says how it comes and goes.</summary>
public partial class AnimatedViewBase : Component
{
    /// <summary>How a view comes or goes. The numbers are stored.</summary>
    public enum TransitionType { None = 0, Fade = 1, Pop = 2, Slide = 3 }

    [SceneData] public TransitionType TransitionInType { get; internal set; }
    [SceneData] public TransitionType TransitionOutType { get; internal set; }
}

/// <summary>A view that comes and goes as the <see cref="AnimatedViewBase"/> beside it says; without one, from one frame to the next.</summary>
public class AnimatedView : View
{
    public AnimatedViewBase? AnimationViewBase => Find<AnimatedViewBase>();

    public override IEnumerator Appear(bool animated)
    {
        yield return AnimationViewBase?.TransitionInType switch
        {
            AnimatedViewBase.TransitionType.Fade => TransitionUtil.FadeIn(this, animated),
            AnimatedViewBase.TransitionType.Pop => TransitionUtil.PopIn(this, animated),
            AnimatedViewBase.TransitionType.Slide => TransitionUtil.SlideIn(this, animated),
            _ => null,
        };
    }

    public override IEnumerator Disappear(bool animated)
    {
        yield return AnimationViewBase?.TransitionOutType switch
        {
            AnimatedViewBase.TransitionType.Fade => TransitionUtil.FadeOut(this, animated),
            AnimatedViewBase.TransitionType.Pop => TransitionUtil.PopOut(this, animated),
            AnimatedViewBase.TransitionType.Slide => TransitionUtil.SlideOut(this, animated),
            _ => null,
        };
    }
}

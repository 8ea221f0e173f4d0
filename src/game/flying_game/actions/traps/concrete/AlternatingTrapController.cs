namespace Quillory.Actions.Traps.Concrete;

/// <summary>A trap that every use changes, and the next one changes back: it rests in one picture or in the other.</summary>
public abstract class AlternatingTrapController : TrapController
{
    public enum NextIdleElement { Idle1, Idle2 }

    /// <summary>The picture in which it rests.</summary>
    public NextIdleElement CurrentIdleElement { get; private protected set; }

    public override void PlayIdleAnimation()
    {
        if (MeshSet is not { } set)
            return;
        CurrentIdleElement = ChooseIdleElement();
        string key = CurrentIdleElement == NextIdleElement.Idle1 ? "Idle1" : "Idle2";
        IdleAnimator = set.FindAnimator(key);
        Play(set, IdleAnimator is { IsLoaded: true } ? key : "Poster");
    }

    private protected abstract NextIdleElement ChooseIdleElement();
}

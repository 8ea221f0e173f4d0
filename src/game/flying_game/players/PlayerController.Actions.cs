using System.Collections;

namespace Quillory.Players;

// What actions do with the flyer.
partial class PlayerController
{
    CompletionHandler? m_CompletionHandler;
    PlayerBlocking? m_Blocking;
    bool m_IsAllowedToSnap = true;

    /// <summary>Whether an action may catch the flyer: it is free, and no finger has it. Nothing catches what a child steers.</summary>
    public bool IsAllowedToSnap => m_IsAllowedToSnap && State is PlayerState.Idle or PlayerState.Move && m_Touch is null;

    /// <summary>Lets the flyer fly to where an action takes it in and turn as the action wants it, and then calls.</summary>
    public void Snap(PlayerBlocking blocking, CompletionHandler? completionHandler)
    {
        Snap(blocking.InPosition, completionHandler);
        m_Blocking = blocking;
    }

    public void Snap(Vector3 position, CompletionHandler? completionHandler)
    {
        m_Blocking = null;
        LeaveForAction();
        State = PlayerState.Snapping;
        m_CompletionHandler = completionHandler;
        SetPositionTarget(position);
    }

    /// <summary>Lets the flyer vanish into an action, whose own pictures show it from now on.</summary>
    public void Trap(PlayerBlocking blocking)
    {
        LeaveForAction();
        m_Blocking = blocking;
        m_RotationCurrent = 0;
        m_RotationTarget = 0;
        DirectionCurrent = 0;
        m_DirectionTarget = PlayerDirection.Front;
        State = PlayerState.Trapped;
        Place(blocking.InPosition);
        SetAnimatorCurrent(null);
    }

    /// <summary>Lets the flyer come out of an action, where that marks the way out.</summary>
    public void Release(PlayerBlocking blocking) => ComeOut(blocking.OutPosition, blocking.ExitDirection);

    /// <summary>
    /// Lets the flyer come out of an action as with <see cref="Release"/>, for a finger that pulls it out. The child says where it goes from there:
    /// left on its seat, it rides again.
    /// </summary>
    public void ReleaseEarly(PlayerBlocking blocking)
    {
        Release(blocking);
        IsSentAnew = true;
    }

    /// <summary>Frees the flyer from an action that goes while it has the flyer or calls it, where the flyer was seen last.</summary>
    public void SetFree()
    {
        if (State == PlayerState.Trapped && m_Blocking.OrNull() is { } blocking)
            Release(blocking);
        else if (State == PlayerState.Trapped)
            ComeOut(m_PositionCurrent, PlayerBlockingDirection.Forward);
        else if (State is PlayerState.Snapping or PlayerState.Snapped)
            Move(m_PositionCurrent);
    }

    void ComeOut(Vector3 position, PlayerBlockingDirection direction)
    {
        m_RotationCurrent = 0;
        m_RotationTarget = 0;
        DirectionCurrent = (float)direction;
        m_DirectionTarget = PlayerDirection.Front;
        Place(position);
        State = PlayerState.Idle;
        IsSentAnew = IsTapped = false;
        m_Blocking = null;
        m_CompletionHandler = null;
        LeaveFinger();
        StopRoutines(nameof(AllowToSnapSoon));
        StartRoutine(AllowToSnapSoon());
        SetAnimatorCurrent(direction == PlayerBlockingDirection.Forward ? m_AnimatorIdle : m_AnimatorTurn);
        m_AnimatorCurrent?.Play();
        Update();
        ResetTimeout();
    }

    /// <summary>Leaves the finger that steers the flyer, and notes when an action took it. Going through several places, it is taken once.</summary>
    void LeaveForAction()
    {
        if (State is PlayerState.Idle or PlayerState.Move)
            m_TakenAt = Clock.Now;
        LeaveFinger();
    }

    void Place(Vector3 position)
    {
        m_PositionCurrent = PositionTarget = position with { Z = Depth };
        m_PositionVelocity = Vector3.Zero;
    }

    void FlyToAction()
    {
        if (IsFarFromTarget)
        {
            FlyOn(0.2f);
            return;
        }
        float direction = (float)(m_Blocking.OrNull()?.EnterDirection ?? PlayerBlockingDirection.Forward);
        (m_RotationTarget, m_DirectionTarget) = (0, (PlayerDirection)direction);
        if (MathF.Abs(direction - DirectionCurrent) >= 0.1f || MathF.Abs(m_RotationCurrent) >= RotationThreshold)
            return;
        m_PositionVelocity = Vector3.Zero;
        m_PositionCurrent = PositionTarget;
        m_RotationCurrent = m_RotationTarget;
        m_RotationVelocity = 0;
        State = PlayerState.Snapped;
        CompletionHandler? completed = m_CompletionHandler;
        m_CompletionHandler = null;
        completed?.Invoke();
    }

    /// <summary>Keeps actions from catching the flyer until their triggers have noticed that it has left.</summary>
    IEnumerator AllowToSnapSoon()
    {
        m_IsAllowedToSnap = false;
        yield return Wait.FixedStep;
        yield return Wait.FixedStep;
        m_IsAllowedToSnap = true;
    }
}

using DezoEngine;

namespace Quillory.Players;

/// <summary>How the pictures of the turned flight are ordered: for each angle from left to right, wings up and wings down.</summary>
public static class PlayerTurn
{
    public const int NumberOfAngles = 7;
    public const int NumberOfFramesPerAngle = 2;
}

// What is seen of the flyer: one flip-book at a time.
partial class PlayerController : IMeshAnimatorDelegate
{
    const float TimeoutThresholdMin = 3, TimeoutThresholdMax = 5, TurnFrameSeconds = 1 / 15f;

    readonly Queue<MeshAnimator> m_TimeoutQueue = new();
    MeshAnimator[] m_Animators = [], m_TimeoutAnimators = [];
    MeshAnimator? m_AnimatorIdle, m_AnimatorIdleToTurn, m_AnimatorTurn, m_AnimatorTurnToIdle, m_AnimatorCurrent;
    float m_TimeoutElapsed, m_TimeoutThreshold, m_TurnAccumulatedTime;
    int m_TurnFrame;

    /// <summary>Begins anew with the time after which the flyer does something by itself.</summary>
    public void ResetTimeout() => (m_TimeoutElapsed, m_TimeoutThreshold) = (0, Chance.Range(TimeoutThresholdMin, TimeoutThresholdMax));

    public bool IsTurnAnimator(MeshAnimator? animator) => animator is not null && animator == m_AnimatorTurn;
    public bool IsTimeoutAnimator(MeshAnimator? animator) => animator is not null && Array.IndexOf(m_TimeoutAnimators, animator) >= 0;

    public void OnMeshAnimatorFrame(MeshAnimator animator) => GameController?.AudioController?.Play(animator, Transform);
    public void OnMeshAnimatorPlay(MeshAnimator animator) { }
    public void OnMeshAnimatorStop(MeshAnimator animator) { }

    void FindAnimators()
    {
        m_Animators = SceneObject.FindChild("Animations")?.FindAllBelow<MeshAnimator>(includeInactive: true) ?? [];
        (m_AnimatorIdle, m_AnimatorIdleToTurn) = (Called("Idle"), Called("IdleToTurn"));
        (m_AnimatorTurn, m_AnimatorTurnToIdle) = (Called("Turn"), Called("TurnToIdle"));
        m_TimeoutAnimators = [.. new[] { Called("Timeout0"), Called("Timeout1"), Called("Timeout2") }.OfType<MeshAnimator>()];

        MeshAnimator? Called(string name) => SceneObject.FindChild("Animations/" + name)?.Find<MeshAnimator>();
    }

    /// <summary>Shows one animation, or none, and hides all others. Whoever calls this lets it play.</summary>
    void SetAnimatorCurrent(MeshAnimator? animator)
    {
        if (animator == m_AnimatorCurrent)
            return;
        foreach (MeshAnimator other in m_Animators)
        {
            other.Stop(0);
            other.MeshRenderer.IsEnabled = false;
        }
        m_AnimatorCurrent = animator;
        animator?.MeshRenderer.IsEnabled = true;
    }

    void UpdateAnimation(float delta)
    {
        if (m_AnimatorCurrent is null)
            return;
        if (m_AnimatorCurrent == m_AnimatorIdle && m_DirectionTarget != PlayerDirection.Front)
        {
            m_DirectionIdleToTurn = (float)m_DirectionTarget;
            PlayTurned(m_AnimatorIdleToTurn, m_DirectionTarget == PlayerDirection.Right);
        }
        if (HasPlayed(m_AnimatorIdleToTurn) && m_AnimatorTurn is { } turn)
        {
            SetAnimatorCurrent(turn);
            turn.Stop();
        }
        if (m_AnimatorCurrent == m_AnimatorTurn && m_DirectionTarget == PlayerDirection.Front)
        {
            m_DirectionTurnToIdle = DirectionCurrent < 0 ? -1 : 1;
            PlayTurned(m_AnimatorTurnToIdle, m_DirectionTurnToIdle > 0);
        }
        if (HasPlayed(m_AnimatorTurnToIdle))
            PlayFromStart(m_AnimatorIdle);
        Rest(delta);
        if (m_AnimatorCurrent == m_AnimatorTurn)
            ShowTurn(delta);
    }

    /// <summary>Lets the flyer do something by itself now and then, while neither a finger nor an action wants it. Until it has stopped, it can't turn and go.</summary>
    void Rest(float delta)
    {
        bool isWanted = State != PlayerState.Idle || m_Touch is not null;
        if (m_AnimatorCurrent == m_AnimatorIdle)
        {
            m_TimeoutElapsed += delta;
            if (isWanted || m_TimeoutElapsed <= m_TimeoutThreshold || NextTimeoutAnimator() is not { } next)
                return;
            PlayFromStart(next);
            ResetTimeout();
        }
        else if (IsTimeoutAnimator(m_AnimatorCurrent) && (isWanted || HasPlayed(m_AnimatorCurrent)))
        {
            PlayFromStart(m_AnimatorIdle);
            ResetTimeout();
        }
    }

    /// <summary>Shows the picture of the turned flight that belongs to where the flyer looks; the wings beat by themselves.</summary>
    void ShowTurn(float delta)
    {
        if (m_TurnAccumulatedTime > TurnFrameSeconds)
        {
            m_TurnFrame = 1 - m_TurnFrame;
            m_TurnAccumulatedTime %= TurnFrameSeconds;
        }
        else
        {
            m_TurnAccumulatedTime += delta;
        }
        int angle = (int)(Math.Clamp((DirectionCurrent + 1) / 2, 0, 1) * (PlayerTurn.NumberOfAngles - 1));
        m_AnimatorTurn!.Jump(angle * PlayerTurn.NumberOfFramesPerAngle + m_TurnFrame);
    }

    bool HasPlayed(MeshAnimator? animator) => animator is { IsComplete: true } && animator == m_AnimatorCurrent;

    /// <summary>Plays an animation from its first picture. Where it is missing, what is seen now goes on: the flyer doesn't vanish for want of a picture.</summary>
    void PlayFromStart(MeshAnimator? animator)
    {
        if (animator is null)
            return;
        SetAnimatorCurrent(animator);
        animator.Play(0);
    }

    void PlayTurned(MeshAnimator? animator, bool isMirrored)
    {
        animator?.Transform.LocalAngles = new(0, isMirrored ? 180 : 0, 0);
        PlayFromStart(animator);
    }

    /// <summary>Chooses what the flyer does next by itself: one thing after another, in their order. The last of a round is left out of the next one, so that none comes twice in a row.</summary>
    MeshAnimator? NextTimeoutAnimator()
    {
        if (m_TimeoutAnimators.Length < 2)
            return m_TimeoutAnimators.Length == 1 ? m_TimeoutAnimators[0] : null;
        if (m_TimeoutQueue.Count == 0)
            Refill(null);
        MeshAnimator next = m_TimeoutQueue.Dequeue();
        if (m_TimeoutQueue.Count == 0)
            Refill(next);
        return next;

        void Refill(MeshAnimator? except)
        {
            foreach (MeshAnimator animator in m_TimeoutAnimators)
            {
                if (animator != except)
                    m_TimeoutQueue.Enqueue(animator);
            }
        }
    }

    static bool IsAtLastPicture(MeshAnimator animator) => animator.LastIndex > 0 && animator.CurrentIndex == animator.LastIndex;
}

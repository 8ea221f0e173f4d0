using System.Collections;

namespace DezoPlayset.Time;

/// <summary>Changes something from one time of day to the other as if a soft spring pulled it. When the time changes again on the way, it turns round where it is.</summary>
public abstract partial class TimeStateEaser : TimeStateListener
{
    /// <summary>The square of a way, or of a speed, that nobody sees.</summary>
    const float SmallestSquared = 1e-5f;

    Routine? m_Easing;

    /// <summary>The part of the way left that a step adds to the speed.</summary>
    [SceneData] public float Response { get; set; }

    /// <summary>The part of the speed that a step leaves.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>The way that is left to where things are at the new time.</summary>
    protected abstract Vector2 Way { get; }

    public sealed override void TimeStateChanged(TimeState timeState)
    {
        // Switched off on its way, it has ended as well, and can begin anew.
        if (SetGoal(timeState) && m_Easing is null or { HasEnded: true })
            m_Easing = StartRoutine(Ease());
    }

    /// <summary>Chooses where to go at that time; false when there is nothing to do.</summary>
    protected abstract bool SetGoal(TimeState timeState);

    protected abstract void Move(Vector2 step);

    /// <summary>Goes all the way at once.</summary>
    protected abstract void Arrive();

    protected sealed override void TakeOn(TimeState timeState)
    {
        SetGoal(timeState);
        Arrive();
    }

    IEnumerator Ease()
    {
        Vector2 way, speed = Vector2.Zero;
        do
        {
            way = Way;
            speed += way * Response;
            Move(speed);
            speed *= Damping;
            yield return null;
        }
        while (way.LengthSquared() > SmallestSquared || speed.LengthSquared() > SmallestSquared);
        Arrive();
    }
}

using DezoPlayset.Spots;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Says when a while has passed, and goes on saying so: whatever it is part of is to end.</summary>
public sealed partial class TimeoutBehaviour : Component, IRigBehaviour
{
    static readonly TimeoutMessage s_Message = new();
    float m_TimeActivated;

    /// <summary>How long it takes until the while has passed, in seconds.</summary>
    [SceneData] public float Duration { get; set; }

    public float TimeSinceActivated => Clock.FixedNow - m_TimeActivated;

    public void Activate() => m_TimeActivated = Clock.FixedNow;
    public void TakeOver(IRigBehaviour other) => m_TimeActivated = ((TimeoutBehaviour)other).m_TimeActivated;
    public void Deactivate() { }

    public void UpdateBehaviour()
    {
        if (TimeSinceActivated > Duration)
            RigBehaviourMessage.Dispatch(this, s_Message);
    }
}

/// <summary>Lets a character go over to something else when nothing has happened for a while: it dozes off.</summary>
public sealed partial class SetBehaviourAfterDelay : Component, IRigBehaviour
{
    float m_TimeActivated;

    [SceneData] public partial RigBehaviourDriver? BehaviourDriver { get; set; }
    [SceneData] public partial IRigBehaviour? Behaviour { get; set; }

    /// <summary>How long it takes until the character goes over to something else, in seconds.</summary>
    [SceneData] public float Delay { get; set; }

    /// <summary>Whether the while only begins when what carries the character has stopped: whoever is driven about isn't bored.</summary>
    [SceneData] public bool WaitsForRide { get; set; }

    public void Activate() => m_TimeActivated = Clock.Now;
    public void Deactivate() { }

    public void UpdateBehaviour()
    {
        if (Clock.Now - m_TimeActivated > Delay && !(WaitsForRide && Clock.Now - FindAbove<IRide>()?.WentAt <= Delay))
            BehaviourDriver?.SetBehaviour(Behaviour, force: false);
    }
}

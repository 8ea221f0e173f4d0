namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Something that a character does: it looks, it chews, it sleeps. Whoever it belongs to tells it when it begins and ends, and
/// steps it in between.
/// </summary>
public interface IRigBehaviour
{
    void Activate();
    void Deactivate();

    /// <summary>Once in every step of the rig, while it is active.</summary>
    void UpdateBehaviour();

    /// <summary>Begins where the same behaviour of another character is, which takes that one's place.</summary>
    void TakeOver(IRigBehaviour other) => Activate();
}

/// <summary>Does several things at once.</summary>
public interface ICompoundBehaviour : IRigBehaviour
{
    void AddBehaviour(IRigBehaviour behaviour);
    void RemoveBehaviour(IRigBehaviour behaviour);
    T? RemoveBehaviour<T>() where T : class, IRigBehaviour;
}

/// <summary>Passes messages on to the parts of a character that want to know.</summary>
public interface IRigBehaviourMessageDispatcher
{
    void DispatchMessage(RigBehaviourMessage message);
}

public interface IRigBehaviourMessageReceiver
{
    void ReceiveMessage(RigBehaviourMessage message);
}

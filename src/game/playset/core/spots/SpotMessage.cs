/*
 * Tells receivers what happened through the message's exact class, which routers compare with
 * their rows.
 */
namespace DezoPlayset.Spots;

/// <summary>What a spot tells a piece.</summary>
public class SpotMessage
{
    /// <summary>
    /// Without one, the router drops the message.
    /// </summary>
    public Spot? Sender { get; set; }
}

public class AttachedMessage : SpotMessage
{
    public AttachedMessage(Spot sender) => Sender = sender;
}

public class DetachedMessage : SpotMessage
{
    public DetachedMessage(Spot sender) => Sender = sender;
}

public interface ISpotMessageReceiver
{
    void ReceiveMessage(SpotMessage message);
}

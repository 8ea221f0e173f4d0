namespace DezoCrew.Creator;

/// <summary>Takes a photo of whoever leaves the creator.</summary>
public interface ICreatorMoments
{
    /// <summary>
    /// Takes a photo if there is a reason for one, and answers whether there is one now. Nobody waits for it longer than a few seconds.
    /// </summary>
    void DoMomentCheck(Action<bool> completed);
}

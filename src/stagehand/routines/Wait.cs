namespace Stagehand;

/// <summary>
/// Something that a routine can wait for, or anybody can poll. It is asked at once when the wait begins, then once a frame.
/// </summary>
public interface IWaitable
{
    bool KeepWaiting { get; }
}

/// <summary>
/// What a routine yields to say when it goes on. Besides these it can yield null (the next frame), another
/// <see cref="Routine"/>, an iterator (which runs as part of it), or any <see cref="IWaitable"/>.
/// </summary>
public abstract class Wait
{
    /// <summary>Waits until after the next fixed step.</summary>
    public static Wait FixedStep { get; } = new Moment();

    /// <summary>Waits until this frame has been drawn.</summary>
    public static Wait EndOfFrame { get; } = new Moment();

    /// <summary>
    /// Waits so many seconds of game time, counted from the moment at which the wait begins: one of these can serve again and again.
    /// </summary>
    public static Wait Seconds(float seconds) => new Span(seconds);

    /// <summary>Waits for as long as the condition holds.</summary>
    public static IWaitable While(Func<bool> condition) => new Condition(condition, true);

    public static IWaitable Until(Func<bool> condition) => new Condition(condition, false);

    internal sealed class Moment : Wait;

    internal sealed class Span(float length) : Wait
    {
        public readonly float Length = length;
    }

    sealed class Condition(Func<bool> condition, bool whileThis) : IWaitable
    {
        public bool KeepWaiting => condition() == whileThis;
    }
}

namespace Stagehand;

public sealed partial class Session
{
    /// <summary>Grows with every session that starts in this process.</summary>
    internal static int Number { get; private set; }
}

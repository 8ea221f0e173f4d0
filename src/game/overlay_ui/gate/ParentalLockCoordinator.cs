using System.Collections;

namespace DezoStore;

/// <summary>The gate before all that is meant for grown-ups.</summary>
public class ParentalLockCoordinator : Coordinator
{
    static readonly PerSession<bool> s_HasPassedParentalLock = new();

    /// <summary>Somebody has passed it in this visit, and isn't asked again.</summary>
    public static bool HasPassedParentalLock { get => s_HasPassedParentalLock.Value; set => s_HasPassedParentalLock.Value = value; }

    /// <summary>Asks also whoever has passed it before.</summary>
    public bool IsForced { get; set; }

    public Action? PassAction { get; set; }
    public Action? CancelAction { get; set; }
    public Action? FailAction { get; set; }

    protected override IEnumerator RunImpl() => throw new NotImplementedException();
}

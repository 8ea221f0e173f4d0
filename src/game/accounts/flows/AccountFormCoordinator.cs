namespace DezoStore;

/// <summary>
/// A flow with a form for an address and a password. What was typed stays with the flow, and goes along between the flows that lead to
/// each other.
/// </summary>
public abstract class AccountFormCoordinator : AccountCoordinator
{
    /// <summary>Called when the parent goes back. Without it, the form has no way back.</summary>
    public Action? BackAction { get; set; }

    /// <summary>Called when the parent closes the form. Without it, the form can't be closed.</summary>
    public Action? CloseAction { get; set; }

    /// <summary>Called when somebody is signed in. The flow's last page, usually the activity indicator, is still open.</summary>
    public Action? CompleteAction { get; set; }

    /// <summary>The address as typed last; it stands in the form when that opens.</summary>
    public virtual string EmailAddress { get; set; } = "";

    public virtual string Password { get; set; } = "";

    protected virtual void CollectAccountFormResult(IAccountFormResult result) => (EmailAddress, Password) = (result.EmailAddress, result.Password);

    /// <summary>Has an action begin by taking over what was typed into a form. Returns null without an action.</summary>
    protected Action? Collecting(IAccountFormResult typed, Action? action) => action is null ? null : () =>
    {
        CollectAccountFormResult(typed);
        action();
    };
}

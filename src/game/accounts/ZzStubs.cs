// Stand-ins for flows that are being built beside these. Whoever has the real ones deletes this file.
using System.Collections;
namespace DezoStore;
public class AccountCreationCoordinator : AccountCoordinator, IAccountFormResult
{
    /// <summary>
    /// Null until an owner sets it, as are the other actions here, so whoever calls one has to
    /// check first.
    /// </summary>
    public Action? BackAction { get; set; }
    public Action? CloseAction { get; set; }
    public Action? SignInAction { get; set; }
    public Action? CompleteAction { get; set; }
    public Action? SkipAction { get; set; }
    /// <summary>
    /// Virtual, like the password and the tick below, so that a subclass can keep what was entered
    /// somewhere else.
    /// </summary>
    public virtual string EmailAddress { get; set; } = "";
    public virtual string Password { get; set; } = "";
    /// <summary>
    /// Starts as true, unlike a plain bool: a form counts as accepted until something sets it to
    /// false or an override answers differently.
    /// </summary>
    public virtual bool IsPolicyAndTermsChecked { get; set; } = true;
    /// <summary>
    /// An iterator with nothing but yield break returns an empty sequence, not null: its first
    /// MoveNext gives false, and the routine is over without calling any action.
    /// </summary>
    protected override IEnumerator RunImpl() { yield break; }
    protected void RunSignIn() { }
    protected void RunAccountCreationOperation() { }
    protected virtual void OnEmailAddressMissingError() { }
    protected virtual void OnEmailAddressNotValidError() { }
    protected virtual void OnSuccess() { }
    protected void OpenPrivacyPolicyAfterParentalLock(Action? p, Action? c) { }
    protected void OpenTermsOfUseAfterParentalLock(Action? p, Action? c) { }
}
public class AccountForgotPasswordCoordinator : AccountCoordinator
{
    public Action? BackAction { get; set; }
    /// <summary>
    /// Empty when not set, whereas PrefilledEmail of AccountRequestDeletionCoordinator is null
    /// then; code that hands an address from one to the other has to allow for both.
    /// </summary>
    public string PrefilledEmailAddress { get; set; } = "";
    protected override IEnumerator RunImpl() { yield break; }
}
public static class AccountContactUsForm
{
    public enum IssueType { AccountOrSubscription = 0 }
    /// <summary>
    /// None is 0 and therefore what a coordinator has when nobody sets ForceOpenView.
    /// </summary>
    public enum ForceOpenView { None = 0, Form = 1, Result = 2 }
}
public class AccountContactUsCoordinator : AccountCoordinator
{
    public Action? CloseAction { get; set; }
    public AccountContactUsForm.ForceOpenView ForceOpenView { get; set; }
    public AccountContactUsForm.IssueType ForceOpenIssueType { get; set; }
    protected override IEnumerator RunImpl() { yield break; }
}
[ReferenceableView] public class AccountCreatePitchView : ActionView { }
/// <summary>
/// Derives from the ordinary pitch, so code that takes that view accepts this one too.
/// </summary>
[ReferenceableView] public class AccountCreatePitchForcedView : AccountCreatePitchView { }
public class AccountGettingStartedView : AnimatedView
{
    public Action? GetStartedAction { get; set; }
    public Action? SignInAction { get; set; }
    /// <summary>
    /// Subclasses override this to give the button its words; without that the text is empty, not
    /// null.
    /// </summary>
    protected virtual string GetStartedText() => "";
    protected virtual string GetSignInText() => "";
}
public class AccountGetStartedCoordinator : AccountCoordinator { public Action? CompleteAction { get; set; } protected override IEnumerator RunImpl() { yield break; } }
public class AccountCompleteCreationCoordinator : AccountCoordinator { public Action? BackAction { get; set; } public Action? ExitAction { get; set; } public Action? SkipAction { get; set; } public Action? CompleteAction { get; set; } protected override IEnumerator RunImpl() { yield break; } }
public class AccountRequestDeletionCoordinator : AccountCoordinator { public Action? CloseAction { get; set; } public string? PrefilledEmail { get; set; } protected override IEnumerator RunImpl() { yield break; } }

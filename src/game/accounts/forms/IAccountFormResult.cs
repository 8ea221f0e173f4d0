namespace DezoStore;

/// <summary>What a parent has typed. Forms and flows hand it on, so that nobody types it twice.</summary>
public interface IAccountFormResult
{
    string EmailAddress { get; }
    string Password { get; }
    bool IsPolicyAndTermsChecked { get; }
}

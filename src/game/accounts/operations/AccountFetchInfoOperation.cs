using System.Collections;

namespace DezoStore;

/// <summary>Asks who is signed in.</summary>
public sealed class AccountFetchInfoOperation : AccountAuthOperation, IAccountFetchInfoOperation
{
    public AccountFetchInfoOperation(IAccountWebServerConfig webServerConfig) : base(webServerConfig) => RunOperationWithAuth();

    public string? AccountId { get; private set; }
    public string? EmailAddress { get; private set; }

    protected override IEnumerator RunOperationImpl() => Ask("/account", answer =>
    {
        if (Read<ResponseJson>(answer) is not { } profile)
            return false;
        (AccountId, EmailAddress) = (profile.id, profile.email);
        return true;
    });

    sealed record ResponseJson(string? email, string? id);
}

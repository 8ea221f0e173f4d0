using System.Collections;

namespace DezoStore;

/// <summary>Asks for a page that opens once, on which the parent changes something about the account.</summary>
public abstract class AccountChangeOperation : AccountAuthOperation
{
    readonly string m_Path;

    private protected AccountChangeOperation(string path, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        m_Path = path;
        End(AccountOperationError.Unknown);
        RunOperationWithAuth();
    }

    private protected string? Page { get; private set; }

    protected override IEnumerator RunOperationImpl() => Ask(m_Path, answer =>
    {
        if (Read<ResponseJson>(answer) is not { code.Length: > 0 } response)
            return false;
        Page = $"{WebServerConfig!.AccountApiServerUrl}{m_Path}/{Uri.EscapeDataString(response.code)}";
        return true;
    });

    sealed record ResponseJson(string? code);
}

public sealed class AccountChangeEmailOperation(IAccountWebServerConfig webServerConfig) : AccountChangeOperation("/account/changeemail", webServerConfig), IAccountChangeEmailOperation
{
    public string? ChangeEmailUrl => Page;
}

public sealed class AccountChangePasswordOperation(IAccountWebServerConfig webServerConfig) : AccountChangeOperation("/account/changepassword", webServerConfig), IAccountChangePasswordOperation
{
    public string? ChangePasswordUrl => Page;
}

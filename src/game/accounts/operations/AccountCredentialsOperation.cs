using System.Collections;
using DezoUtils;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>Sends an address and a password, and whoever they belong to is signed in: a parent who has an account, or gets one by it.</summary>
public abstract class AccountCredentialsOperation : AccountOperation
{
    private protected const int InvalidInput = 422;

    static readonly PerSession<int> s_Asked = new(), s_SignedIn = new();

    readonly string m_EmailAddress, m_Password;

    /// <summary>The number of this request among all of its kind. In whatever order the answers come, whoever has asked last is the one who is signed in.</summary>
    readonly int m_Number = ++s_Asked.Value;

    private protected AccountCredentialsOperation(string? emailAddress, string? password, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        (m_EmailAddress, m_Password) = (emailAddress ?? "", password ?? "");
        Confidential = [m_EmailAddress, m_Password];
    }

    /// <summary>Gives up all requests of this kind, so that no answer that is still on its way signs somebody in after a sign-out.</summary>
    internal static void GiveUpAll() => s_SignedIn.Value = ++s_Asked.Value;

    /// <summary>What the service says to the parent about what was typed.</summary>
    public string ErrorResponseText { get; private protected set; } = "";

    /// <summary>Whether the service refuses with this status code for a reason that the operation knows. The operation keeps the reason.</summary>
    private protected abstract bool IsRefusal(int status);

    private protected IEnumerator SignIn(string path)
    {
        IAccountWebServerConfig config = WebServerConfig!;
        string json = JsonConvert.SerializeObject(new RequestJson
        {
            email = m_EmailAddress,
            password = m_Password,
            locale = DeviceLocale,
            device_name = DeviceName,
            device_platform = Platform,
        });
        using WebRequest request = CreateRequest(config.AccountApiServerUrl + path, "POST", AuthorizationType.Basic, config.BasicAuthorizationToken);
        request.Text = json;
        yield return Send(request, json);

        if (IsRequestSuccessful(request))
            TakeTokens(config, TokensJson.Read(request.AnswerText));
        else
            Refuse(request.Status, request.AnswerText);
        LogState();
    }

    void TakeTokens(IAccountWebServerConfig config, TokensJson? tokens)
    {
        if (string.IsNullOrEmpty(tokens?.access_token))
        {
            End(AccountOperationError.ResponseParsingFailed);
        }
        else if (m_Number < s_SignedIn.Value)
        {
            End(AccountOperationError.Cancelled);
        }
        else
        {
            s_SignedIn.Value = m_Number;
            config.AccessToken = tokens.access_token;
            config.RefreshToken = tokens.refresh_token;
            Complete();
        }
    }

    void Refuse(int status, string answer)
    {
        if (status == InvalidInput)
        {
            if (Read<ErrorResponseJson>(answer) is not { } reason)
            {
                End(AccountOperationError.ResponseParsingFailed);
                return;
            }
            ErrorResponseText = reason.message ?? "";
        }
        End(IsRefusal(status) ? AccountOperationError.RequestError : AccountOperationError.Unknown);
    }

    sealed class RequestJson
    {
        public string email = "", password = "", locale = "", device_name = "", device_platform = "", device_push_token = "";
    }

    sealed record ErrorResponseJson(string? message);
}

/// <summary>The two tokens of a parent who is signed in, as the service hands them out.</summary>
sealed record TokensJson(string? access_token, string? refresh_token)
{
    bool CanBeSent => $"{access_token}{refresh_token}".All(static letter => letter is >= ' ' and <= '~');

    /// <summary>Reads the tokens in an answer; null also for tokens that no later request could name.</summary>
    public static TokensJson? Read(string answer) => AccountOperation.Read<TokensJson>(answer) is { CanBeSent: true } tokens ? tokens : null;
}

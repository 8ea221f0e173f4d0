using System.Collections;
using DezoUtils;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>Has the service write to a parent who has forgotten the password.</summary>
public sealed class AccountResetPasswordOperation : AccountOperation
{
    public AccountResetPasswordOperation(string? emailAddress, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        Confidential = [emailAddress ?? ""];
        RunOperation(Reset(emailAddress ?? "", webServerConfig));
    }

    IEnumerator Reset(string emailAddress, IAccountWebServerConfig config)
    {
        string json = JsonConvert.SerializeObject(new RequestJson { email = emailAddress });
        using WebRequest request = CreateRequest($"{config.AccountApiServerUrl}/account/forgotpassword", "POST", AuthorizationType.Basic, config.BasicAuthorizationToken);
        request.Text = json;
        yield return Send(request, json);
        EndWithoutReading(request);
    }

    sealed class RequestJson
    {
        public string email = "";
    }
}

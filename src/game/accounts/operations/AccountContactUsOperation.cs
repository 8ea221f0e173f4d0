using System.Collections;
using DezoDebug;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>Sends a parent's message to the support, with a report of the device. Nobody has to be signed in for it.</summary>
public sealed class AccountContactUsOperation : AccountOperation
{
    public AccountContactUsOperation(string senderEmail, string issueType, string name, string notes, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        Confidential = [senderEmail.Trim()];
        RunOperation(SendMessage(senderEmail.Trim(), issueType.Trim(), name.Trim(), notes.Trim(), webServerConfig));
    }

    IEnumerator SendMessage(string senderEmail, string issueType, string name, string notes, IAccountWebServerConfig config)
    {
        WebForm form = new();
        form.Add("issueType", issueType);
        if (name.Length > 0)
            form.Add("name", name);
        form.Add("senderEmail", senderEmail);
        form.Add("notes", notes);
        form.AddFile("devicelog.json", BugReporter.Instance?.CreateBugReport().ToJsonString() ?? "");
        form.Add("productLine", StorePrefs.Find()?.WebService.ConfigProductLine ?? "");

        using WebRequest request = new($"{config.AccountApiServerUrl}/account/support/contactus") { Method = "POST", Form = form };
        request.Headers["Accept"] = AcceptHeader;
        request.Headers["Accept-Language"] = AcceptLanguageHeader;
        RequestUrl = request.Address;
        LogState();
        yield return Send(request);
        EndWithoutReading(request);
    }
}

using System.Collections;
using System.Text;
using DezoDebug;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>Sends a parent's message to the support, with a report of the device. Nobody has to be signed in for it.</summary>
public sealed class AccountContactUsOperation : AccountOperation
{
    const string DeviceLog = "devicelog.json";

    public AccountContactUsOperation(string senderEmail, string issueType, string name, string notes, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        Secrets = [senderEmail.Trim()];
        RunOperation(SendMessage(senderEmail.Trim(), issueType.Trim(), name.Trim(), notes.Trim(), webServerConfig));
    }

    IEnumerator SendMessage(string senderEmail, string issueType, string name, string notes, IAccountWebServerConfig config)
    {
        string report = BugReporter.Instance?.CreateBugReport().ToJsonString() ?? "";
        using MultipartFormDataContent form = new()
        {
            { new StringContent(issueType), "issueType" },
        };
        if (name.Length > 0)
            form.Add(new StringContent(name), "name");
        form.Add(new StringContent(senderEmail), "senderEmail");
        form.Add(new StringContent(notes), "notes");
        ByteArrayContent file = new(Encoding.UTF8.GetBytes(report));
        file.Headers.ContentType = new("application/octet-stream");
        form.Add(file, DeviceLog, DeviceLog);
        form.Add(new StringContent(StorePrefs.Find()?.WebService.ConfigProductLine ?? ""), "productLine");

        using WebRequest request = new($"{config.AccountApiServerUrl}/account/support/contactus") { Method = "POST" };
        request.Headers["Accept"] = AcceptHeader;
        request.Headers["Accept-Language"] = AcceptLanguageHeader;
        request.Headers["Content-Type"] = form.Headers.ContentType!.ToString();
        using (MemoryStream body = new())
        {
            form.CopyTo(body, null, CancellationToken.None);
            request.Body = body.ToArray();
        }
        RequestUrl = request.Address;
        LogState();
        yield return Send(request);
        EndWithoutReading(request);
    }
}

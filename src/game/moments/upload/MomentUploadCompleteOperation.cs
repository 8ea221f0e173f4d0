/*
 * Tells the service by a PUT request whether a moment's upload ended as DONE or FAIL. MomentUpload
 * waits for it after the files have gone, and then deletes the folder of a whole moment only if
 * this operation completes.
 */
using System.Collections;
using System.Text;
using DezoStore;
using DezoUtils;

namespace DezoMoments;

/// <summary>Tells the service whether it has got all files of a moment.</summary>
public sealed class MomentUploadCompleteOperation : AccountAuthOperation
{
    public MomentUploadCompleteOperation(string momentId, bool success, IAccountWebServerConfig webServerConfig) : base(webServerConfig)
    {
        (MomentId, Success) = (momentId, success);
        // The request is built from MomentId and Success, so both must be set before the operation
        // starts.
        RunOperationWithAuth();
    }

    public string MomentId { get; }
    public bool Success { get; }

    public static string? GetUploadConfirmUrl(string momentId) => MomentsAdaptor.GetUploadConfirmUrl(momentId);

    public static string GetConfirmJson(bool success) => JsonConvert.SerializeObject(new JsonUploadComplete(success ? "DONE" : "FAIL"));

    /// <summary>
    /// The answer's content isn't examined: the callback accepts whatever it is given.
    /// </summary>
    protected override IEnumerator RunOperationImpl() =>
        Ask(MomentUploadOperation.CreateRequest(GetUploadConfirmUrl(MomentId), "PUT", Encoding.UTF8.GetBytes(GetConfirmJson(Success)), WebServerConfig!), static _ => true);

    sealed record JsonUploadComplete(string result);
}

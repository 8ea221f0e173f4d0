using DezoCore.Resources;

namespace DezoLocalization;

/// <summary>An asset on its way, in the variant of a language. Where there is none, it is done at once, with an error.</summary>
public sealed class LocalizedResourceReferenceLoaderRequest<T> : IWaitable where T : EngineObject
{
    readonly ResourceReferenceLoaderRequest? m_Request;
    readonly string? m_Error;

    public LocalizedResourceReferenceLoaderRequest(ResourceReference? resourceReference, bool async)
    {
        try
        {
            m_Request = new(resourceReference, typeof(T), async);
        }
        catch (Exception exception)
        {
            m_Error = exception.ToString();
        }
    }

    public T? asset => m_Request?.asset as T;

    /// <summary>Null or empty on success.</summary>
    public string? error => m_Request?.error is { Length: > 0 } error ? error : m_Error;

    public bool isDone => m_Request?.isDone ?? true;
    public bool KeepWaiting => !isDone;
}

using System.Text;

namespace Stagehand;

/// <summary>Texts and files that are sent together, each with a name, as from a form on a web page.</summary>
public sealed class WebForm
{
    readonly MultipartFormDataContent m_Parts = [];

    internal string ContentType => m_Parts.Headers.ContentType!.ToString();

    public void Add(string name, string text) => m_Parts.Add(new StringContent(text), name);

    public void AddFile(string name, string text)
    {
        ByteArrayContent file = new(Encoding.UTF8.GetBytes(text));
        file.Headers.ContentType = new("application/octet-stream");
        m_Parts.Add(file, name, name);
    }

    internal byte[] ToBytes()
    {
        using MemoryStream bytes = new();
        m_Parts.CopyTo(bytes, null, CancellationToken.None);
        return bytes.ToArray();
    }
}

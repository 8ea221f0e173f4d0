using System.Text;
using DezoUtils;

namespace DezoDebug;

/// <summary>What the parts of the game have to say when something is wrong, each in a section of its own.</summary>
public sealed class BugReport
{
    readonly OrderedDictionary<string, string> m_Sections = [];

    /// <summary>The sections of the report, each as JSON, in the order in which they first came.</summary>
    public IReadOnlyDictionary<string, string> Sections => m_Sections;

    public void Add(string key, object json) => m_Sections[key] = JsonConvert.SerializeObject(json);

    public string ToJsonString()
    {
        StringBuilder text = new("{\n");
        foreach ((string key, string json) in m_Sections)
            text.Append(text.Length > 2 ? "," : "").Append('"').Append(key).Append("\" : ").Append(json).Append('\n');
        return text.Append("}\n").ToString();
    }
}

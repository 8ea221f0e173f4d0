namespace DezoApp.Project;

/// <summary>
/// Asks the platform's service for resources on demand whether it has some. Where there is no such service, a stand-in says
/// at once that it hasn't.
/// </summary>
public sealed class ResourceQueryYieldInstruction : IWaitable, IDisposable
{
    static readonly PerSession<Dictionary<int, ResourceQueryYieldInstruction>> s_ResourceQueryContainer = new(static () => []);
    static readonly PerSession<int> s_LastId = new();

    Component? m_Host;

    /// <param name="host">Who asks.</param>
    /// <param name="resourceTags">What to look for.</param>
    public ResourceQueryYieldInstruction(Component? host, params string[] resourceTags)
    {
        if (!host.Exists())
        {
            IsDone = true;
            DebugContext.DezoApp.Error($"ResourceQueryYieldInstruction-> The passed host component is none, so nobody asks for {string.Join(", ", resourceTags)}.");
            return;
        }
        m_Host = host;
        int queryId = ++s_LastId.Value;
        s_ResourceQueryContainer.Value.Add(queryId, this);
        ResourceQueryCallback(queryId, false);
    }

    public bool IsDone { get; private set; }
    public bool IsResourceAvailable { get; private set; }
    public bool KeepWaiting => !IsDone;

    /// <summary>Takes the service's answer. One that nobody waits for any more is ignored.</summary>
    public static void ResourceQueryCallback(int queryId, bool available)
    {
        if (s_ResourceQueryContainer.Value.Remove(queryId, out ResourceQueryYieldInstruction? query))
            query.OnResourceQueryComplete(available);
    }

    public void OnResourceQueryComplete(bool available)
    {
        IsResourceAvailable = available;
        Complete();
    }

    public void Complete()
    {
        IsDone = true;
        m_Host = null;
    }

    /// <summary>Ends the query. Whoever waits goes on without the resources.</summary>
    public void Dispose()
    {
        DebugContext.DezoApp.Info("ResourceQueryYieldInstruction-> Dispose");
        if (m_Host.Exists())
            Complete();
    }
}

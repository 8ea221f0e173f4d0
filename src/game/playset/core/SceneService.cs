namespace DezoPlayset;

/// <summary>
/// Finds the one component of its kind that serves the playset. It registers when it wakes; whoever asks earlier, while the
/// scene comes on stage, finds it all the same. It stands above those that it serves, so that it wakes before them. A playset
/// has all of them: one that is missing is searched for again and again.
/// </summary>
public sealed class SceneService<T> where T : Component
{
    readonly PerSession<T?> m_Instance = new();

    public T? Instance => m_Instance.Value = m_Instance.Value.OrNull() ?? Stagehand.Scene.FindAnywhere<T>();

    public void Register(T service) => m_Instance.Value = service;

    /// <summary>Takes back a service that goes. Nothing happens when another has taken its place.</summary>
    public void Leave(T service)
    {
        if (m_Instance.Value == service)
            m_Instance.Value = null;
    }
}

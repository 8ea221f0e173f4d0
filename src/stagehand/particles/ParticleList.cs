namespace Stagehand;

/// <summary>The particle systems that have anything to do.</summary>
sealed class ParticleList
{
    readonly List<ParticleSystem> m_Playing = [];

    public void Add(ParticleSystem system) => m_Playing.Add(system);

    public void Step()
    {
        int kept = 0;
        // A system that is told of its end may start others, which join the walk.
        for (int i = 0; i < m_Playing.Count; i++)
        {
            ParticleSystem system = m_Playing[i];
            if (system.Step())
                m_Playing[kept++] = system;
        }
        m_Playing.RemoveRange(kept, m_Playing.Count - kept);
    }
}

namespace Stagehand;

/// <summary>Everything that moves along a clip at the moment.</summary>
sealed class MotionList
{
    readonly List<MotionPlayer> m_Playing = [];

    public void Add(MotionPlayer player) => m_Playing.Add(player);
    public void Remove(MotionPlayer player) => m_Playing.Remove(player);

    /// <summary>Moves all players on by a frame, in the order in which they began. Whoever has reached its end leaves the list.</summary>
    public void Step()
    {
        for (int i = 0; i < m_Playing.Count;)
        {
            MotionPlayer player = m_Playing[i];
            player.Step();
            if (player.IsPlaying)
                i++;
        }
    }
}

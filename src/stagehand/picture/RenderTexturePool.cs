namespace Stagehand;

/// <summary>Targets that were used for a moment and wait for the next one who needs such a size.</summary>
sealed class RenderTexturePool
{
    const int FramesKept = 120;
    readonly List<(RenderTexture Texture, int Frame)> m_Free = [];

    public RenderTexture Take(int width, int height, int samples)
    {
        for (int i = m_Free.Count - 1; i >= 0; i--)
        {
            RenderTexture texture = m_Free[i].Texture;
            if (texture.Width != width || texture.Height != height || texture.Samples != samples)
                continue;
            m_Free.RemoveAt(i);
            return texture;
        }
        return new RenderTexture(width, height, samples, "temporary");
    }

    public void Release(RenderTexture texture)
    {
        if (texture.IsGone)
            return;
        foreach ((RenderTexture free, _) in m_Free)
        {
            if (free == texture)
                throw new EngineException("This render texture has been released already; whoever took it releases it once.");
        }
        m_Free.Add((texture, Clock.Frame));
    }

    /// <summary>Destroys the textures that nobody has wanted for a while; called once a frame.</summary>
    public void Trim() => Drop(Clock.Frame - FramesKept);

    public void Clear() => Drop(int.MaxValue);

    void Drop(int releasedUntil)
    {
        for (int i = m_Free.Count - 1; i >= 0; i--)
        {
            if (m_Free[i].Frame > releasedUntil)
                continue;
            m_Free[i].Texture.DestroyNow();
            m_Free.RemoveAt(i);
        }
    }
}

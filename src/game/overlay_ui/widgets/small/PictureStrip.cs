using System.Collections;

namespace DezoStore;

/// <summary>A short film without sound: pictures that follow each other, over and over.</summary>
public sealed partial class PictureStrip : Component
{
    [SceneData] internal Texture?[] m_Pictures = [];
    [SceneData] internal float m_PicturesPerSecond = 12;
    float m_Time;

    /// <summary>Raised once the film can play.</summary>
    public event Action<PictureStrip>? PrepareCompleted;

    /// <summary>The texture on which the film shows its pictures.</summary>
    public RenderTexture? TargetTexture { get; set; }
    public bool IsPrepared { get; private set; }
    public bool IsPlaying { get; private set; }
    public int Frame { get; set; }

    public void Prepare() => StartRoutine(PrepareLater());

    public void Play()
    {
        IsPlaying = m_Pictures.Length > 0;
        m_Time = 0;
        Show();
    }

    public void Pause() => IsPlaying = false;

    protected override void Update()
    {
        if (!IsPlaying)
            return;
        m_Time += Clock.Delta * m_PicturesPerSecond;
        if (m_Time < 1)
            return;
        Frame += (int)m_Time;
        m_Time %= 1;
        Show();
    }

    void Show()
    {
        if (m_Pictures.Length > 0 && TargetTexture.OrNull() is { } target && m_Pictures[Frame % m_Pictures.Length].OrNull() is { } picture)
            Pen.Copy(picture, target);
    }

    IEnumerator PrepareLater()
    {
        yield return null;
        // Whoever repaints asks again, and hears of it once.
        if (IsPrepared)
            yield break;
        IsPrepared = true;
        PrepareCompleted?.Invoke(this);
    }
}

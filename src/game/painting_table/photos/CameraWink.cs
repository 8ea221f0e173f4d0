using DezoAudio;

namespace PaperTheatre.Painting;

/// <summary>What is seen and heard of a camera that takes a photo: its button goes down, its lens winks, and it glows.</summary>
public sealed partial class CameraWink : Component
{
    /// <summary>How long the lens winks, and how long the glow takes to rise and to fade, in seconds.</summary>
    const float LidSeconds = 0.3f, GlowRise = 0.3f, GlowFade = 0.8f;
    const float ButtonWay = -0.05f;

    float m_ButtonHome, m_Since = float.MaxValue;

    [SceneData] public partial Transform? Button { get; set; }

    /// <summary>The lids of the lens, from open to shut.</summary>
    [SceneData] public SceneObject[] Lids { get; set; } = [];
    [SceneData] public Transform[] Glows { get; set; } = [];
    [SceneData] public List<SoundClip> Voices { get; set; } = [];

    public void Wink()
    {
        // One that glows already doesn't begin anew: it would flicker.
        m_Since = m_Since < GlowRise + GlowFade ? Math.Min(m_Since, GlowRise) : 0;
        if (Voices.Count > 0)
            AudioManager.Instance?.Play(Chance.Pick(Voices), Transform);
    }

    protected override void Wake()
    {
        m_ButtonHome = Button?.LocalPosition.Y ?? 0;
        Show();
    }

    protected override void Update()
    {
        if (m_Since > GlowRise + GlowFade)
            return;
        m_Since += Clock.Delta;
        Show();
    }

    void Show()
    {
        float wink = m_Since < LidSeconds ? MathF.Sin(m_Since / LidSeconds * MathF.PI) : 0;
        for (int i = 0; i < Lids.Length; i++)
            Lids[i].IsActive = wink > 0 && i == (int)(wink * Lids.Length * 0.99f);
        Button?.LocalPosition = Button.LocalPosition with { Y = m_ButtonHome + wink * ButtonWay };
        float glow = Math.Clamp(Math.Min(m_Since / GlowRise, 1 - (m_Since - GlowRise) / GlowFade), 0, 1);
        foreach (Transform light in Glows)
            light.LocalScale = new(glow, glow, 1);
    }
}

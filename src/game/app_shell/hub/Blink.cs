/*
 * Squashes the eyes' Y scale along a V-shaped curve once the next blink is due, then draws a new
 * time.
 */
namespace DezoApp;

/// <summary>Closes eyes for a moment, now and then, and sometimes twice.</summary>
public sealed partial class Blink : Component
{
    const float LidSeconds = 0.13f;

    float m_NextBlink;

    [SceneData] public List<Transform> Eyes { get; set; } = [];

    protected override void Start() => m_NextBlink = Clock.Now + Chance.Range(1f, 4f);

    protected override void Update()
    {
        float since = Clock.Now - m_NextBlink;
        if (since < 0)
            return;
        // Falls from 1 to 0 at 0.065 s and rises again; the floor of 0.08 keeps the eyes from
        // going flat.
        float open = MathF.Max(0.08f, MathF.Abs(2 * since / LidSeconds - 1));
        if (since >= LidSeconds)
        {
            open = 1;
            m_NextBlink = Clock.Now + (Chance.Happens(0.2f) ? 0.1f : Chance.Range(2f, 5f));
        }
        foreach (Transform eye in Eyes)
            eye.LocalScale = eye.LocalScale with { Y = open };
    }
}

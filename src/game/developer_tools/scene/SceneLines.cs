/*
 * Keeps lines with the moment at which each expires, draws them in screen space after a camera has
 * rendered, and drops the expired ones in Update.
 */
namespace DezoDebug;

/// <summary>Lines in the scene that stay for a while, whatever camera looks.</summary>
sealed class SceneLines : Component
{
    readonly List<Line> m_Lines = [];

    readonly record struct Line(Vector3 From, Vector3 To, Color Color, float Until);

    public void Add(Vector3 from, Vector3 to, Color color, float duration) => m_Lines.Add(new(from, to, color, Clock.Now + duration));

    protected override void AfterRender(Camera camera)
    {
        foreach (Line line in m_Lines)
            Pen.Line(camera.SceneToScreen(line.From).AsVector2(), camera.SceneToScreen(line.To).AsVector2(), line.Color);
    }

    /// <summary>
    /// The comparison is strict: a line of duration 0 goes only once the clock has passed its
    /// moment.
    /// </summary>
    protected override void Update() => m_Lines.RemoveAll(static line => line.Until < Clock.Now);
}

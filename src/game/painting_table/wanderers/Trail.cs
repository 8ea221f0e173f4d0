using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>A line on the paper that no finger draws. Places and widths are those of the scene.</summary>
/// <param name="number">A number that no finger and no other line has.</param>
sealed class Trail(int number)
{
    const float Overdraw = 0.012f;

    /// <summary>The cosine of the smallest turn at which a corner is made round: some twenty degrees.</summary>
    const float Corner = 0.94f;

    Line? m_Line;

    public bool IsDrawing => m_Line is not null;

    public void GoOn(Easel easel, Vector3 place, Color color, float halfWidth)
    {
        if (easel is not { Tool: { } tool, Surface.Transform.Parent: { } paper })
            return;
        easel.Mark();
        float scale = paper.Scale.X;
        LinePoint point = new(color, paper.ToLocalPoint(place).AsVector2(), halfWidth / scale);
        if (m_Line is not null)
        {
            m_Line.AddPoint(point);
            return;
        }
        m_Line = tool.CreateLine(number);
        m_Line.Begin(point, Overdraw / scale, Corner);
    }

    public void End()
    {
        m_Line?.End();
        m_Line = null;
    }
}

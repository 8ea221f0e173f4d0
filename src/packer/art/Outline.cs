using Clipper2Lib;
using DezoPolygon;

namespace Packer.Art;

/// <summary>
/// Collects the contours of one shape. Curves become lines that stray from them by no more than the tolerance.
/// Points go through the matrix, and out with y up.
/// </summary>
sealed class Outline(Matrix3x2 matrix, float tolerance)
{
    /// <summary>How far the handles of a quarter circle reach, as a share of its radius.</summary>
    const float QuarterHandle = 0.5522848f;

    Path64 m_Contour = [];
    Vector2 m_Start, m_At;

    public Paths64 Contours { get; } = [];

    /// <summary>Where the pen is, in the shape's own coordinates.</summary>
    public Vector2 At => m_At;

    public void MoveTo(Vector2 point)
    {
        Close();
        m_Start = m_At = point;
    }

    public void LineTo(Vector2 point)
    {
        Begin();
        Add(Vector2.Transform(point, matrix));
        m_At = point;
    }

    public void CurveTo(Vector2 handle, Vector2 point) =>
        CurveTo(Vector2.Lerp(m_At, handle, 2 / 3f), Vector2.Lerp(point, handle, 2 / 3f), point);

    public void CurveTo(Vector2 handle1, Vector2 handle2, Vector2 point)
    {
        Begin();
        Vector2 a = Vector2.Transform(m_At, matrix), b = Vector2.Transform(handle1, matrix);
        Vector2 c = Vector2.Transform(handle2, matrix), d = Vector2.Transform(point, matrix);
        // The more a curve bends, the further a single line would stray from it; the error shrinks with the square of the steps.
        float bend = MathF.Max((a - 2 * b + c).Length(), (b - 2 * c + d).Length());
        int steps = Math.Clamp((int)MathF.Ceiling(MathF.Sqrt(0.75f * bend / tolerance)), 1, 500);
        for (int i = 1; i < steps; i++)
        {
            float t = i / (float)steps, s = 1 - t;
            Add(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
        }
        Add(d);
        m_At = point;
    }

    /// <summary>Draws an arc as SVG has it: part of an ellipse with these radii, turned by the angle in degrees.</summary>
    public void ArcTo(Vector2 radii, float degrees, bool isLarge, bool isClockwise, Vector2 point)
    {
        radii = Vector2.Abs(radii);
        if (radii.X == 0 || radii.Y == 0 || point == m_At)
        {
            LineTo(point);
            return;
        }
        // Seen from the unit circle that the ellipse is made of.
        Matrix3x2 toEllipse = Matrix3x2.CreateScale(radii) * Matrix3x2.CreateRotation(degrees * Angles.ToRadians);
        Matrix3x2.Invert(toEllipse, out Matrix3x2 toCircle);
        Vector2 from = Vector2.Transform(m_At, toCircle), to = Vector2.Transform(point, toCircle);
        Vector2 half = (to - from) / 2, centre = (from + to) / 2;
        float grow = MathF.Max(1, half.Length());
        float toCentre = MathF.Sqrt(MathF.Max(0, grow * grow / half.LengthSquared() - 1));
        centre += new Vector2(-half.Y, half.X) * (isLarge == isClockwise ? -toCentre : toCentre);

        float begin = MathF.Atan2(from.Y - centre.Y, from.X - centre.X), end = MathF.Atan2(to.Y - centre.Y, to.X - centre.X);
        float sweep = isClockwise ? Angles.Repeat((end - begin) * Angles.ToDegrees, 360) : -Angles.Repeat((begin - end) * Angles.ToDegrees, 360);
        int pieces = Math.Max(1, (int)MathF.Ceiling(MathF.Abs(sweep) / 90 - 0.001f));
        float step = sweep * Angles.ToRadians / pieces, handle = 4 / 3f * MathF.Tan(step / 4) * grow;
        for (int i = 0; i < pieces; i++)
        {
            (float sin0, float cos0) = MathF.SinCos(begin + i * step);
            (float sin1, float cos1) = MathF.SinCos(begin + (i + 1) * step);
            Vector2 p0 = centre + new Vector2(cos0, sin0) * grow, p1 = centre + new Vector2(cos1, sin1) * grow;
            CurveTo(
                Vector2.Transform(p0 + new Vector2(-sin0, cos0) * handle, toEllipse),
                Vector2.Transform(p1 - new Vector2(-sin1, cos1) * handle, toEllipse),
                i == pieces - 1 ? point : Vector2.Transform(p1, toEllipse));
        }
    }

    public void Close()
    {
        if (m_Contour.Count > 2)
            Contours.Add(m_Contour);
        m_Contour = [];
        m_At = m_Start;
    }

    public void Rectangle(Vector2 corner, Vector2 size, Vector2 radii)
    {
        Vector2 r = Vector2.Min(radii, size / 2), far = corner + size;
        MoveTo(new(corner.X + r.X, corner.Y));
        LineTo(new(far.X - r.X, corner.Y));
        Corner(new(far.X, corner.Y), new(far.X, corner.Y + r.Y));
        LineTo(new(far.X, far.Y - r.Y));
        Corner(far, new(far.X - r.X, far.Y));
        LineTo(new(corner.X + r.X, far.Y));
        Corner(new(corner.X, far.Y), new(corner.X, far.Y - r.Y));
        LineTo(new(corner.X, corner.Y + r.Y));
        Corner(corner, new(corner.X + r.X, corner.Y));
        Close();
    }

    public void Ellipse(Vector2 centre, Vector2 radii) => Rectangle(centre - radii, radii * 2, radii);

    /// <summary>A quarter of an ellipse around the inside of a corner.</summary>
    void Corner(Vector2 corner, Vector2 to)
    {
        if (to != m_At)
            CurveTo(Vector2.Lerp(m_At, corner, QuarterHandle), Vector2.Lerp(to, corner, QuarterHandle), to);
    }

    void Begin()
    {
        if (m_Contour.Count == 0)
            Add(Vector2.Transform(m_At, matrix));
    }

    void Add(Vector2 point)
    {
        Point64 next = DezoClipper.ToIntPoint(new Vector3(point.X, -point.Y, 0));
        if (m_Contour.Count == 0 || m_Contour[^1] != next)
            m_Contour.Add(next);
    }
}

using Clipper2Lib;

namespace Content.Intro;

/// <summary>Cuts new shapes out of others.</summary>
static class Scissors
{
    const int StepsOfCurve = 16;

    /// <summary>How far a point may be from the line between its neighbours to be left out, in pixels.</summary>
    const double Tolerance = 0.15;

    const string Rectangle = "MLLLZ", Circle = "MCCCCZ";

    /// <summary>One shape that covers all of the sketch.</summary>
    public static Sketch Silhouette(Sketch sketch, Color fill) => ToSketch(Clipper.Union(Filled(sketch), FillRule.NonZero), fill);

    /// <summary>The sketch without what lies inside the circle.</summary>
    public static Sketch CutOff(Sketch sketch, Vector2 middle, float radius)
    {
        PathsD hole = Filled(new([new(Circle, Round(middle, radius), default)]));
        return new(sketch.Shapes.SelectMany(shape => ToSketch(Clipper.Difference(ToPaths(new([shape])), hole, FillRule.NonZero), shape.Fill).Shapes));
    }

    /// <summary>The same sketch with as few points as it takes, for pictures that are gone after a moment.</summary>
    /// <param name="tolerance">How far outlines may stray, in pixels.</param>
    public static Sketch Coarse(Sketch sketch, double tolerance) => new(sketch.Shapes.SelectMany(shape => ToSketch(ToPaths(new([shape])), shape.Fill, tolerance).Shapes));

    public static Sketch Sheet(Vector2 from, Vector2 to, Color fill) => new([new(Rectangle, [from, new(to.X, from.Y), to, new(from.X, to.Y)], fill)]);

    public static Sketch Disc(Vector2 middle, float radius, Color fill) => new([new(Circle, Round(middle, radius), fill)]);

    /// <summary>A sheet with a round hole.</summary>
    public static Sketch AllBut(Sketch sheet, Vector2 middle, float radius) =>
        new(sheet.Shapes.Select(shape => shape with { Commands = shape.Commands + Circle, Points = [.. shape.Points, .. Round(middle, radius)] }));

    /// <summary>A strip along a way, as wide at each point as it says.</summary>
    public static Sketch Ribbon(ReadOnlySpan<(Vector2 Point, float Width)> way, Color fill)
    {
        Vector2[] outline = new Vector2[2 * way.Length];
        for (int i = 0; i < way.Length; i++)
        {
            Vector2 along = way[Math.Min(i + 1, way.Length - 1)].Point - way[Math.Max(i - 1, 0)].Point;
            Vector2 side = along.LengthSquared() > 0.01f ? Vector2.Normalize(new(-along.Y, along.X)) * way[i].Width / 2 : default;
            (outline[i], outline[^(i + 1)]) = (way[i].Point + side, way[i].Point - side);
        }
        return new([new("M" + new string('L', outline.Length - 1) + "Z", outline, fill)]);
    }

    /// <summary>The points of a circle that runs against the clock, so that it makes a hole in shapes that run with it.</summary>
    static Vector2[] Round(Vector2 middle, float radius)
    {
        const float Handle = 0.5523f;
        Vector2 x = new(radius, 0), y = new(0, radius);
        return
        [
            middle + x, middle + x - y * Handle, middle - y + x * Handle, middle - y, middle - y - x * Handle, middle - x - y * Handle, middle - x,
            middle - x + y * Handle, middle + y - x * Handle, middle + y, middle + y + x * Handle, middle + x + y * Handle, middle + x,
        ];
    }

    /// <summary>The paths of a sketch, all running the same way. Some are drawn with the clock and some against it, and would make holes in each other.</summary>
    static PathsD Filled(Sketch sketch)
    {
        PathsD paths = ToPaths(sketch);
        foreach (PathD path in paths.Where(static path => !Clipper.IsPositive(path)))
            path.Reverse();
        return paths;
    }

    static PathsD ToPaths(Sketch sketch)
    {
        PathsD paths = [];
        foreach (SketchShape shape in sketch.Cut(StepsOfCurve).Shapes)
        {
            int next = 0;
            foreach (char command in shape.Commands)
            {
                if (command == 'M')
                    paths.Add([]);
                next += SketchShape.PointsOf(command);
                if (command != 'Z')
                    paths[^1].Add(new(shape.Points[next - 1].X, shape.Points[next - 1].Y));
            }
        }
        return paths;
    }

    static Sketch ToSketch(PathsD paths, Color fill, double tolerance = Tolerance)
    {
        paths = Clipper.SimplifyPaths(paths, tolerance);
        return paths.Count == 0 ? Sketch.Empty : new([new(
            string.Concat(paths.Select(path => "M" + new string('L', path.Count - 1) + "Z")),
            [.. paths.SelectMany(path => path).Select(point => new Vector2((float)point.x, (float)point.y))],
            fill)]);
    }
}

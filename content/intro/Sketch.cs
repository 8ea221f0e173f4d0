using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Content.Intro;

/// <summary>One flat shape: the commands of its path, the points that they use, and its colour.</summary>
readonly record struct SketchShape(string Commands, Vector2[] Points, Color Fill)
{
    public static int PointsOf(char command) => command switch { 'M' or 'L' => 1, 'C' => 3, 'Z' => 0, _ => -1 };
}

/// <summary>Shapes of a drawing that can be moved, bent and coloured, to draw what lies between two pictures.</summary>
sealed partial class Sketch(IEnumerable<SketchShape> shapes)
{
    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    public SketchShape[] Shapes { get; } = [.. shapes];

    public static Sketch Empty { get; } = new([]);

    /// <summary>The group of that name with all below it, seen from its own origin.</summary>
    public static Sketch Of(XElement drawing, string name)
    {
        List<SketchShape> shapes = [];
        Collect(Group(drawing, name), default, shapes);
        return new(shapes);
    }

    /// <summary>The group of that name with all below it, where it stands in the group around it.</summary>
    public static Sketch Placed(XElement drawing, string name) => Of(drawing, name).Move(PlaceOf(drawing, name));

    /// <summary>Where the group stands in the one around it.</summary>
    public static Vector2 PlaceOf(XElement drawing, string name) => PlaceOf(Group(drawing, name));

    /// <summary>What lies between two sketches that are made of the same curves.</summary>
    public static Sketch Between(Sketch from, Sketch to, float part) => new(from.Shapes.Zip(to.Shapes, (a, b) => a.Commands == b.Commands
        ? new SketchShape(a.Commands, [.. a.Points.Zip(b.Points, (p, q) => Vector2.Lerp(p, q, part))], Color.Lerp(a.Fill, b.Fill, part))
        : throw new BadDataException($"'{a.Commands}' can't become '{b.Commands}'")));

    public static Sketch operator +(Sketch back, Sketch front) => new([.. back.Shapes, .. front.Shapes]);

    public Sketch Bend(Func<Vector2, Vector2> bend) => new(Shapes.Select(shape => shape with { Points = Array.ConvertAll(shape.Points, point => bend(point)) }));

    public Sketch Paint(Func<Color, Color> paint) => new(Shapes.Select(shape => shape with { Fill = paint(shape.Fill) }));

    public Sketch Move(Vector2 by) => Bend(point => point + by);

    /// <summary>Turns the sketch about the origin, clockwise and in degrees.</summary>
    public Sketch Turn(float degrees)
    {
        Matrix3x2 turn = Matrix3x2.CreateRotation(degrees * Angles.ToRadians);
        return Bend(point => Vector2.Transform(point, turn));
    }

    public Sketch Stretch(float x, float y) => Bend(point => point * new Vector2(x, y));

    public Sketch Stretch(float size) => Stretch(size, size);

    public Sketch Stretch(float size, Vector2 middle) => Bend(point => middle + (point - middle) * size);

    /// <summary>The same picture with each curve cut into pieces, so that it can bend where it had no points.</summary>
    public Sketch Cut(int pieces) => new(Shapes.Select(shape => Cut(shape, pieces)));

    public XElement ToGroup(string name) => new(s_Svg + "g", new XAttribute("id", name), Shapes.Where(static shape => shape.Fill.A > 0.004f).Select(ToPath));

    public static XElement ToDrawing(IEnumerable<XElement> groups) => new(s_Svg + "svg", groups);

    static SketchShape Cut(SketchShape shape, int pieces)
    {
        List<char> commands = [];
        List<Vector2> points = [];
        int next = 0;
        foreach (char command in shape.Commands)
        {
            if (command != 'C')
            {
                commands.Add(command);
                for (int i = SketchShape.PointsOf(command); i > 0; i--)
                    points.Add(shape.Points[next++]);
                continue;
            }
            Vector2 a = points[^1], b = shape.Points[next++], c = shape.Points[next++], d = shape.Points[next++];
            for (int left = pieces; left > 1; left--)
            {
                float t = 1f / left;
                Vector2 ab = Vector2.Lerp(a, b, t), bc = Vector2.Lerp(b, c, t), cd = Vector2.Lerp(c, d, t);
                Vector2 abc = Vector2.Lerp(ab, bc, t), bcd = Vector2.Lerp(bc, cd, t), middle = Vector2.Lerp(abc, bcd, t);
                points.AddRange(ab, abc, middle);
                commands.Add('C');
                a = middle;
                b = bcd;
                c = cd;
            }
            points.AddRange(b, c, d);
            commands.Add('C');
        }
        return shape with { Commands = string.Concat(commands), Points = [.. points] };
    }

    static XElement ToPath(SketchShape shape)
    {
        int next = 0;
        string d = string.Concat(shape.Commands.Select(command => command + string.Join(' ', Enumerable.Range(0, SketchShape.PointsOf(command)).Select(_ =>
        {
            Vector2 point = shape.Points[next++];
            return string.Create(CultureInfo.InvariantCulture, $"{point.X:0.##} {point.Y:0.##}");
        }))));
        Color32 fill = (Color32)shape.Fill;
        XElement path = new(s_Svg + "path", new XAttribute("d", d), new XAttribute("fill", $"#{fill.R:X2}{fill.G:X2}{fill.B:X2}"));
        if (fill.A < byte.MaxValue)
            path.SetAttributeValue("opacity", shape.Fill.A.ToString("0.###", CultureInfo.InvariantCulture));
        return path;
    }

    /// <exception cref="BadDataException">There is none.</exception>
    public static XElement Group(XElement drawing, string name) => drawing.Descendants(s_Svg + "g").FirstOrDefault(group => (string?)group.Attribute("id") == name)
        ?? throw new BadDataException($"there is no group '{name}'");

    static void Collect(XElement group, Vector2 at, List<SketchShape> shapes)
    {
        foreach (XElement element in group.Elements())
        {
            if (element.Name == s_Svg + "g")
                Collect(element, at + PlaceOf(element), shapes);
            else
                shapes.Add(Read(element, at));
        }
    }

    static Vector2 PlaceOf(XElement group) => (string?)group.Attribute("transform") is { } text ? Numbers(text.Replace("translate(", "").TrimEnd(')')).Single() : default;

    static SketchShape Read(XElement path, Vector2 at)
    {
        string d = (string?)path.Attribute("d") ?? throw new BadDataException("only paths can be sketched");
        string commands = string.Concat(d.Where(char.IsAsciiLetter));
        if (commands.Any(static command => SketchShape.PointsOf(command) < 0))
            throw new BadDataException($"a sketch knows no path like '{commands}'");
        Vector2[] points = [.. Numbers(string.Concat(d.Select(static sign => char.IsAsciiLetter(sign) ? ' ' : sign))).Select(point => point + at)];
        return new(commands, points, Color.Parse((string)path.Attribute("fill")!).WithAlpha((float?)path.Attribute("opacity") ?? 1));
    }

    /// <summary>Finds numbers. A minus can stand between two of them in place of a space.</summary>
    [GeneratedRegex(@"-?[0-9.]+")]
    private static partial Regex Number { get; }

    static IEnumerable<Vector2> Numbers(string text) => Number.Matches(text)
        .Select(static number => float.Parse(number.ValueSpan, CultureInfo.InvariantCulture))
        .Chunk(2)
        .Select(static pair => new Vector2(pair[0], pair[1]));
}

/*
 * Reads groups of filled paths from an SVG drawing, reshapes them and writes them as SVG again. Of
 * finds a group and flattens it, nested offsets added, into a list of shapes from back to front.
 * The operations return a sketch and leave their source as it was, so they can be chained and a
 * sketch once read can be used for many frames. Their order matters, since Turn and Stretch work
 * about the origin. ToGroup and ToDrawing make elements of the result.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Content.App.Intro;

/// <summary>One flat shape. The group says which part of the drawing it belongs to, so that it can be found again in another.</summary>
readonly record struct SketchShape(string Group, string Commands, Vector2[] Points, Color Fill);

/// <summary>Shapes of a drawing that can be moved, bent and coloured, to draw what lies between two pictures.</summary>
sealed class Sketch(IEnumerable<SketchShape> shapes)
{
    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    /// <summary>
    /// The query runs once, here. Between depends on that: its query counts while it runs, and a
    /// second run would pair the shapes wrongly.
    /// </summary>
    public IReadOnlyList<SketchShape> Shapes { get; } = [.. shapes];

    public static Sketch Empty { get; } = new([]);

    /// <summary>The group of that name with all below it, seen from its own origin.</summary>
    public static Sketch Of(XElement drawing, string name)
    {
        List<SketchShape> shapes = [];
        Collect(Find(drawing, name), default, name.Length, shapes);
        return new(shapes);
    }

    /// <summary>Where the group stands in the one around it.</summary>
    public static Vector2 PlaceOf(XElement drawing, string name) => PlaceOf(Find(drawing, name));

    /// <summary>Alike in both: drawn between them. What only one has is seen while the drawing is nearer to that one.</summary>
    public static Sketch Between(Sketch from, Sketch to, float part)
    {
        if (part <= 0)
            return from;
        if (part >= 1)
            return to;
        (Sketch near, Sketch far) = part < 0.5f ? (from, to) : (to, from);
        // Measured from the nearer sketch, so it is never above a half: a part of 0.75 starts at
        // the second sketch and goes 0.25 of the way back to the first.
        float way = part < 0.5f ? part : 1 - part;
        ILookup<(string, string), SketchShape> others = far.Shapes.ToLookup(static shape => (shape.Group, shape.Commands));
        Dictionary<(string, string), int> met = [];
        return new(near.Shapes.Select(shape =>
        {
            (string, string) key = (shape.Group, shape.Commands);
            // Shapes with equal group and commands are paired by their turn, the third here with
            // the third there. Where the other sketch has no such turn, the lookup gives a default
            // shape whose Points are null, and the near shape stays unchanged.
            int index = met[key] = met.GetValueOrDefault(key, -1) + 1;
            if (others[key].ElementAtOrDefault(index) is not { Points: { } points } other)
                return shape;
            return shape with { Points = [.. shape.Points.Zip(points, (a, b) => Vector2.Lerp(a, b, way))], Fill = Color.Lerp(shape.Fill, other.Fill, way) };
        }));
    }

    public static Sketch operator +(Sketch back, Sketch front) => new(back.Shapes.Concat(front.Shapes));

    public Sketch Bend(Func<Vector2, Vector2> bend) => new(Shapes.Select(shape => shape with { Points = [.. shape.Points.Select(bend)] }));

    public Sketch Colour(Func<Color, Color> colour) => new(Shapes.Select(shape => shape with { Fill = colour(shape.Fill) }));

    public Sketch Fade(float opacity) => Colour(color => color.WithAlpha(color.A * opacity));

    public Sketch Move(Vector2 by) => Bend(point => point + by);

    /// <summary>About the origin, clockwise and in degrees.</summary>
    public Sketch Turn(float degrees)
    {
        Matrix3x2 turn = Matrix3x2.CreateRotation(degrees * Angles.ToRadians);
        return Bend(point => Vector2.Transform(point, turn));
    }

    public Sketch Stretch(float x, float y) => Bend(point => point * new Vector2(x, y));

    /// <summary>
    /// Shapes with an alpha of 0.004 or less, about one step in 255, are left out. A sketch faded
    /// to nothing thus gives a group without elements, which IntroFilm takes for an empty frame.
    /// </summary>
    public XElement ToGroup(string name) => new(s_Svg + "g", new XAttribute("id", name), Shapes.Where(static shape => shape.Fill.A > 0.004f).Select(ToPath));

    public static XElement ToDrawing(IEnumerable<XElement> groups) => new(s_Svg + "svg", groups);

    static XElement ToPath(SketchShape shape)
    {
        int next = 0;
        // The commands draw on one running index: MCZ writes point 0 after M, points 1 to 3 after
        // C, and none after Z.
        string d = string.Concat(shape.Commands.Select(command => command + string.Join(' ', Enumerable.Range(0, Count(command)).Select(_ =>
        {
            Vector2 point = shape.Points[next++];
            return string.Create(CultureInfo.InvariantCulture, $"{point.X:0.##} {point.Y:0.##}");
        }))));
        Color32 fill = (Color32)shape.Fill;
        return new(s_Svg + "path", new XAttribute("d", d), new XAttribute("fill", $"#{fill.R:X2}{fill.G:X2}{fill.B:X2}"),
            new XAttribute("opacity", shape.Fill.A.ToString("0.###", CultureInfo.InvariantCulture)));
    }

    static XElement Find(XElement drawing, string name) => drawing.Descendants(s_Svg + "g").FirstOrDefault(group => (string?)group.Attribute("id") == name)
        ?? throw new BadDataException($"there is no group '{name}'");

    static void Collect(XElement group, Vector2 at, int prefix, List<SketchShape> shapes)
    {
        // Cutting off the root's name lets Between match limbs across pictures: below
        // intro-1-star, intro-1-star-leg-left becomes -leg-left. Ids below the root must be at
        // least as long as its name, or the slice throws.
        string name = ((string?)group.Attribute("id") ?? "")[prefix..];
        foreach (XElement element in group.Elements())
        {
            if (element.Name == s_Svg + "g")
                Collect(element, at + PlaceOf(element), prefix, shapes);
            else
                shapes.Add(Read(element, name, at));
        }
    }

    static Vector2 PlaceOf(XElement group) => (string?)group.Attribute("transform") is { } text ? Numbers(text.Replace("translate(", "").TrimEnd(')')).Single() : default;

    static SketchShape Read(XElement path, string group, Vector2 at)
    {
        string d = (string?)path.Attribute("d") ?? throw new BadDataException("only paths can be sketched");
        string commands = string.Concat(d.Where(char.IsAsciiLetter));
        // An exponent such as 1e-5 is refused here too, since its letter counts as a command.
        if (commands.Any(static command => Count(command) < 0))
            throw new BadDataException($"a sketch knows no path like '{commands}'");
        Vector2[] points = [.. Numbers(string.Concat(d.Select(static sign => char.IsAsciiLetter(sign) ? ' ' : sign))).Select(point => point + at)];
        float opacity = (float?)path.Attribute("opacity") ?? 1;
        return new(group, commands, points, Color.Parse((string)path.Attribute("fill")!).WithAlpha(opacity));
    }

    /// <summary>
    /// Only absolute commands are known, because Read adds the offset to each point and Bend treats
    /// each as a place.
    /// </summary>
    static int Count(char command) => command switch { 'M' or 'L' => 1, 'C' => 3, 'Z' => 0, _ => -1 };

    static IEnumerable<Vector2> Numbers(string text) => text
        .Split(' ', StringSplitOptions.RemoveEmptyEntries)
        .Select(static number => float.Parse(number, CultureInfo.InvariantCulture))
        .Chunk(2)
        .Select(static pair => new Vector2(pair[0], pair[1]));
}

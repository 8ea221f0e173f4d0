using System.Xml;
using System.Xml.Linq;

namespace Packer.Art;

/// <summary>
/// Reads a drawing: SVG with groups, flat fills and nothing else. A group with an id becomes a part, drawn around its own
/// origin; one without only holds shapes together. What the reader doesn't know is an error, since leaving it out would
/// change the picture.
/// </summary>
public sealed class SheetReader
{
    static readonly XNamespace s_Svg = "http://www.w3.org/2000/svg";

    /// <summary>Screens are up to this much denser than the one the drawings are made for.</summary>
    const float ScreenDensity = 2;

    /// <summary>How far a line may stray from its curve, in pixels of that screen.</summary>
    const float CurveTolerance = 0.2f;

    readonly string m_File;
    readonly float m_PixelsPerUnit;
    readonly HashSet<string> m_Names = [];

    SheetReader(string file, float pixelsPerUnit) => (m_File, m_PixelsPerUnit) = (file, pixelsPerUnit);

    /// <summary>Reads a drawing from the stream. The file's name is only used to say where something is wrong.</summary>
    public static ArtSheet Read(string file, Stream stream, ArtSettings settings)
    {
        XElement root = Load(file, stream);
        try
        {
            SheetAttributes attributes = new(root);
            // The size of the paper doesn't matter: what lies outside is drawn too.
            attributes.Skip("width", "height", "viewBox", "version", "id");
            SheetReader reader = new(file, attributes.Size("data-pixels-per-unit", settings.PixelsPerUnit));
            SheetStyle style = attributes.Inherit(SheetStyle.Plain(settings));
            attributes.End();
            ArtPart whole = new(Path.GetFileNameWithoutExtension(file));
            reader.ReadPart(root, whole, style);
            return new ArtSheet(file, whole);
        }
        catch (FormatException exception)
        {
            throw Error(file, root, exception.Message, exception);
        }
    }

    static XElement Load(string file, Stream stream)
    {
        try
        {
            using XmlReader xml = XmlReader.Create(stream, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });
            XElement root = XElement.Load(xml, LoadOptions.SetLineInfo);
            return root.Name == s_Svg + "svg" ? root : throw Error(file, root, "this is no drawing", null);
        }
        catch (XmlException exception)
        {
            throw new ContentException(file, exception.LineNumber, exception.Message, exception);
        }
    }

    void ReadPart(XElement group, ArtPart part, SheetStyle style)
    {
        PartCanvas canvas = new(part, m_Names, m_PixelsPerUnit);
        ReadContents(group, canvas, style, Matrix3x2.Identity);
        canvas.End();
    }

    void ReadContents(XElement group, PartCanvas canvas, SheetStyle style, Matrix3x2 matrix)
    {
        foreach (XElement element in group.Elements())
        {
            string kind = element.Name.LocalName;
            // Notes for people and drawing programs, which show nothing.
            if (element.Name.Namespace != s_Svg || kind is "title" or "desc" or "metadata" || kind == "defs" && !element.HasElements)
                continue;
            try
            {
                SheetAttributes attributes = new(element);
                Matrix3x2 inner = TransformList.Parse(attributes.Text("transform")) * matrix;
                if (kind == "g")
                    ReadGroup(element, attributes, canvas, style, inner);
                else
                    ReadShape(kind, attributes, canvas, style, inner);
            }
            catch (FormatException exception)
            {
                throw Error(m_File, element, exception.Message, exception);
            }
        }
    }

    void ReadGroup(XElement element, SheetAttributes attributes, PartCanvas canvas, SheetStyle style, Matrix3x2 matrix)
    {
        string? name = attributes.Text("id");
        style = attributes.Inherit(style);
        if (attributes.Number("opacity", 1) != 1)
            throw new FormatException("a group can't be see-through, since its shapes would show through each other; give them an opacity instead");
        attributes.End();
        if (name is null)
        {
            ReadContents(element, canvas, style, matrix);
            return;
        }
        if (!m_Names.Add(name))
            throw new FormatException($"there is another '{name}'; parts are found by their names, so each needs its own");
        ArtPart part = Place(name, matrix);
        ReadPart(element, part, style);
        canvas.Add(part);
    }

    static void ReadShape(string kind, SheetAttributes attributes, PartCanvas canvas, SheetStyle style, Matrix3x2 matrix)
    {
        style = attributes.Inherit(style);
        Outline outline = new(matrix, CurveTolerance / (style.LargestSize * ScreenDensity));
        switch (kind)
        {
            case "path":
                PathData.Draw(attributes.Text("d") ?? "", outline);
                break;
            case "polygon":
                PathData.Draw($"M{attributes.Text("points")}Z", outline);
                break;
            case "rect":
                float rx = attributes.Number("rx", -1), ry = attributes.Number("ry", rx);
                outline.Rectangle(
                    new(attributes.Number("x"), attributes.Number("y")),
                    new(attributes.Number("width"), attributes.Number("height")),
                    Vector2.Max(default, new(rx < 0 ? ry : rx, ry)));
                break;
            case "circle":
                outline.Ellipse(new(attributes.Number("cx"), attributes.Number("cy")), new(attributes.Number("r")));
                break;
            case "ellipse":
                outline.Ellipse(new(attributes.Number("cx"), attributes.Number("cy")), new(attributes.Number("rx"), attributes.Number("ry")));
                break;
            default:
                throw new FormatException($"drawings can't have <{kind}>; make it of path, rect, circle, ellipse or polygon");
        }
        float opacity = attributes.Number("opacity", 1);
        attributes.Skip("id");
        attributes.End();
        if (style.Fill != "none")
            canvas.Painter.Fill(outline.Contours, style.Rule, style.Color(opacity));
    }

    /// <summary>Makes the part for a group that stands where the matrix says. The drawing's y points down, so heights and turns change their sign.</summary>
    ArtPart Place(string name, Matrix3x2 matrix)
    {
        Vector2 x = new(matrix.M11, matrix.M12), y = new(matrix.M21, matrix.M22);
        if (MathF.Abs(Vector2.Dot(x, y)) > 0.001f * x.Length() * y.Length())
            throw new FormatException($"'{name}' is skewed, which a part can't be; skew its shapes instead");
        return new ArtPart(name)
        {
            Position = new Vector2(matrix.M31, -matrix.M32) / m_PixelsPerUnit,
            Angle = -MathF.Atan2(x.Y, x.X) * Angles.ToDegrees,
            Scale = new(x.Length(), matrix.GetDeterminant() < 0 ? -y.Length() : y.Length()),
        };
    }

    static ContentException Error(string file, XElement at, string message, Exception? inner) =>
        new(file, ((IXmlLineInfo)at).LineNumber, $"{message}.", inner);
}

using System.Globalization;
using System.Xml.Linq;
using Clipper2Lib;

namespace Packer.Art;

/// <summary>The attributes of one element. Each is taken out when it is read, so that what nobody understood is left over.</summary>
sealed class SheetAttributes
{
    readonly Dictionary<string, string> m_Rest = [];

    public SheetAttributes(XElement element)
    {
        // Those of other namespaces are notes that drawing programs leave for themselves.
        foreach (XAttribute attribute in element.Attributes().Where(attribute => !attribute.IsNamespaceDeclaration && attribute.Name.NamespaceName == ""))
            m_Rest[attribute.Name.LocalName] = attribute.Value;
        // Some programs write the same things as a style, which then counts more.
        foreach (string rule in (Text("style") ?? "").Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            string[] pair = rule.Split(':', 2, StringSplitOptions.TrimEntries);
            m_Rest[pair[0]] = pair.Length == 2 ? pair[1] : "";
        }
    }

    public string? Text(string name) => m_Rest.Remove(name, out string? text) ? text : null;

    public float Number(string name, float otherwise = 0)
    {
        if (Text(name) is not { } text)
            return otherwise;
        return float.TryParse(text.EndsWith("px") ? text[..^2] : text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number
            : throw new FormatException($"{name} '{text}' is no number");
    }

    /// <summary>Reads a number by which others are divided, so that it has to be more than 0.</summary>
    public float Size(string name, float otherwise) => Number(name, otherwise) is > 0 and float size ? size : throw new FormatException($"{name} has to be more than 0");

    public void Skip(params ReadOnlySpan<string> names)
    {
        foreach (string name in names)
            m_Rest.Remove(name);
    }

    /// <summary>The style of the group around, with what this element changes.</summary>
    public SheetStyle Inherit(SheetStyle style)
    {
        if (Text("stroke") is not (null or "none"))
            throw new FormatException("shapes have no stroke; turn it into a path");
        Skip("stroke-width", "stroke-linecap", "stroke-linejoin", "stroke-opacity", "stroke-miterlimit", "stroke-dasharray");
        return new(
            Size("data-largest-size", style.LargestSize),
            Text("fill") ?? style.Fill,
            Number("fill-opacity", style.FillOpacity),
            Text("fill-rule") switch
            {
                null => style.Rule,
                "nonzero" => FillRule.NonZero,
                "evenodd" => FillRule.EvenOdd,
                string other => throw new FormatException($"'{other}' is no fill rule"),
            });
    }

    public void End()
    {
        if (m_Rest.Count > 0)
            throw new FormatException($"drawings can't have {string.Join(", ", m_Rest.Keys)}");
    }
}

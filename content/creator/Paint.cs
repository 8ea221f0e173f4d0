using System.Xml.Linq;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>Parts of drawings whose colour is chosen in the game. They are drawn in a colour that stands for any.</summary>
static class Paint
{
    const string Main = "#E05A9C", Shade = "#B0437A", Light = "#F7A6CC";

    /// <summary>The part in white and grey, ready to be multiplied with a colour. What shines on it lies in parts of its own, called "...-shine".</summary>
    public static ArtPart Unpainted(Workbench bench, string name)
    {
        XElement drawing = bench.DrawingSource("dressing-room");
        XElement part = drawing.Descendants().First(group => (string?)group.Attribute("id") == name);
        int shines = 0;
        foreach (XElement path in part.Descendants().Where(static path => path.Attribute("fill") is not null).ToList())
        {
            switch ((string)path.Attribute("fill")!)
            {
                case Main:
                    path.SetAttributeValue("fill", "#FFFFFF");
                    break;
                case Shade:
                    path.SetAttributeValue("fill", "#C4BAC6");
                    break;
                case Light:
                    path.SetAttributeValue("fill", "#FFFFFF");
                    path.SetAttributeValue("opacity", "0.4");
                    path.ReplaceWith(new XElement(part.Name, new XAttribute("id", $"{name}-shine-{shines++}"), path));
                    break;
            }
        }
        return bench.Draw($"content/creator/{name}.svg", new XElement(drawing.Name, drawing.Attribute("viewBox"), part))[name];
    }
}

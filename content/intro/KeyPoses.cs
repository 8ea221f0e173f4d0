using System.Xml.Linq;

namespace Content.Intro;

/// <summary>The little star as it is drawn for the moments between scenes: poses that stand on the ground, and what lies between two of them.</summary>
sealed class KeyPoses(XElement drawing)
{
    /// <summary>The thickness of its paper, which always shows below, however the star is turned.</summary>
    const float Thickness = 6.2f;

    /// <summary>How far the rays are turned in each pose: tip, right arm, right leg, left leg, left arm.</summary>
    static readonly Dictionary<string, float[]> s_Turns = new()
    {
        ["sorry-0"] = [12, 30, -6, 6, -30],
        ["sorry-1"] = [-12, 58, 10, -10, -56],
        ["sorry-2"] = [2, -36, -8, 8, 34],
        ["wind-0"] = [8, 22, 0, 0, -8],
        ["wind-1"] = [14, 36, 0, -4, -22],
        ["cheer-0"] = [-4, 26, 22, -22, -26],
        ["cheer-1"] = [4, -34, -20, 20, 36],
    };

    static readonly string[] s_Rays = ["tip", "arm-right", "leg-right", "leg-left", "arm-left"];

    public Sketch Shadow(string pose) => Sketch.Placed(drawing, $"{pose}-shadow");

    /// <param name="part">How far from the one to the other; a little more than 1 overshoots.</param>
    public Sketch Between(string from, string to, float part)
    {
        string near = part < 0.5f ? from : to;
        Sketch star = Sketch.Empty;
        foreach (XElement thing in Sketch.Group(drawing, $"{near}-star").Elements())
        {
            string name = ((string)thing.Attribute("id")!)[(near.Length + 1)..];
            Sketch drawn = Sketch.Of(drawing, $"{near}-{name}");
            int ray = Array.IndexOf(s_Rays, name.Replace("fingers", "arm"));
            if (ray >= 0)
            {
                float turn = (s_Turns[to][ray] - s_Turns[from][ray]) * (near == from ? part : part - 1);
                drawn = name == s_Rays[ray] ? TurnPaper(drawn, turn) : drawn.Turn(turn);
            }
            star += drawn.Move(PlaceOf(name));
        }
        return star.Move(PlaceOf("star"));

        // What only one of them has stays where that one has it.
        Vector2 PlaceOf(string name) => Has(from, name) && Has(to, name)
            ? Vector2.Lerp(Sketch.PlaceOf(drawing, $"{from}-{name}"), Sketch.PlaceOf(drawing, $"{to}-{name}"), part)
            : Sketch.PlaceOf(drawing, $"{near}-{name}");
    }

    bool Has(string pose, string name) => drawing.Descendants().Any(group => (string?)group.Attribute("id") == $"{pose}-{name}");

    static Sketch TurnPaper(Sketch ray, float turn)
    {
        Color edge = ray.Shapes[0].Fill;
        Sketch paper = new([ray.Shapes[1]]), crease = new([ray.Shapes[2]]);
        return paper.Turn(turn).Move(new(0, Thickness)).Paint(_ => edge) + paper.Turn(turn) + crease.Turn(turn);
    }
}

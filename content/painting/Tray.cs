using Content.App;
using DezoDrawing;
using DezoTouch;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>What stands before the paper: crayons, brushes and a sponge.</summary>
sealed class Tray(Workbench bench, SceneObject sheet, Camera camera, Easel easel)
{
    const float CrayonLift = 0.3f, BrushLift = 0.24f, GlowHeight = 0.72f;

    static readonly Dictionary<string, string> s_Colors = new()
    {
        ["red"] = "#D9583B", ["orange"] = "#F08A4B", ["yellow"] = "#F6C445", ["green"] = "#7FB069", ["sea"] = "#3FA09F",
        ["blue"] = "#3F78AE", ["plum"] = "#85589A", ["rose"] = "#EE8E96", ["brown"] = "#94603C", ["ink"] = "#3B4052",
    };

    /// <summary>Half the width of a slow line and of a fast one, in pixels at 1280 by 800.</summary>
    static readonly Dictionary<string, (float Slow, float Fast)> s_Widths = new() { ["small"] = (4, 8), ["middle"] = (7, 14), ["large"] = (12, 24) };

    /// <summary>How many fingers can hold a brush at once: children have ten.</summary>
    const int Fingers = 10;

    /// <summary>How far a held brush is turned, in degrees: it is drawn with its tip up. And how deep it lies: nearer than all that is on the table.</summary>
    const float HeldAngle = 148, HeldDepth = -1;

    /// <summary>How far a held brush reaches beyond its finger, in scene units: it is pressed on the paper, and covers the end of its line.</summary>
    const float Pressed = 0.13f;

    /// <summary>The cosine of the smallest turn that gives a line a round corner: some twenty degrees.</summary>
    const float RoundCorner = 0.94f;

    readonly Dictionary<string, SceneObject> m_Glows = [];

    /// <returns>False for what belongs elsewhere.</returns>
    public bool Add(ArtPart part)
    {
        string[] name = part.Name.Split('-');
        switch (name[0])
        {
            case "tray":
                bench.PlaceWhole(part, sheet);
                if (name[1] == "back")
                    AddGlows();
                return true;
            case "crayon":
                Crayon crayon = AddTool<Crayon>(part, CrayonLift, new(0.35f, 0.66f), "colour-drop");
                (crayon.Color, crayon.Glow) = (Color.Parse(s_Colors[name[1]]), m_Glows[name[1]]);
                easel.Crayons.Add(crayon);
                return true;
            case "brush":
                Brush brush = AddTool<Brush>(part, BrushLift, new(0.38f, 0.66f), "select", handle: 0.7f);
                brush.Line = LineOf(s_Widths[name[1]]);
                easel.Brushes.Add(brush);
                easel.Paints.Add(brush.SceneObject.Part($"{part.Name}-paint").Find<Renderer>()!);
                return true;
            case "sponge":
                if (name.Length == 1)
                    AddSponge(part);
                else
                    bench.PlaceWhole(part, sheet.Part("sponge")).Transform.LocalPosition = default;
                return true;
            default:
                return false;
        }
    }

    /// <summary>Adds a glow for each crayon, behind all of them. It is seen while its crayon is chosen.</summary>
    void AddGlows()
    {
        foreach (string color in s_Colors.Keys)
        {
            SceneObject glow = bench.PlaceWhole(bench.Drawing("painting")["chosen-glow"], sheet).Breathe(5, 2.4f);
            glow.Transform.LocalPosition = new(bench.Drawing("painting")["place"][$"crayon-{color}"].Position + new Vector2(0, GlowHeight), 0);
            glow.IsActive = false;
            m_Glows[color] = glow;
        }
    }

    /// <summary>Adds a brush for each finger to hold, whichever of the brushes is chosen by then.</summary>
    public void AddHeldBrushes()
    {
        HeldBrushes held = Author.Add<HeldBrushes>(Author.Object("held brushes", sheet));
        for (int finger = 0; finger < Fingers; finger++)
        {
            SceneObject made = Author.Object("brush", held.SceneObject);
            made.Transform.LocalPosition = new(0, 0, HeldDepth);
            HeldBrush brush = Author.Add<HeldBrush>(made);
            brush.Kinds = [.. s_Widths.Keys.Select(kind => AddHeld(bench.Drawing("painting")["place"][$"brush-{kind}"], made))];
            brush.Paints = [.. brush.Kinds.Select(static kind =>
                Array.Find(kind.FindAllBelow<Renderer>(includeInactive: true), static part => part.Name.EndsWith("-paint", StringComparison.Ordinal))!)];
            made.IsActive = false;
            held.Brushes.Add(brush);
        }
    }

    SceneObject AddHeld(ArtPart drawing, SceneObject below)
    {
        SceneObject turned = Author.Object(drawing.Name, below);
        turned.Transform.LocalAngles = new(0, 0, HeldAngle);
        float tip = bench.Whole(drawing)!.Bounds.Max.Y;
        bench.Place(drawing, turned).Transform.LocalPosition = new(0, Pressed - tip, 0);
        return turned;
    }

    /// <param name="handle">How far it goes on behind the front of the tray, on which a dot shows how thick it paints: that means it as well.</param>
    T AddTool<T>(ArtPart part, float lift, Vector2 extents, string sound, float handle = 0) where T : TrayTool, new()
    {
        SceneObject made = bench.Place(part, sheet);
        T tool = Author.Add<T>(made);
        tool.Lift = lift;
        Author.Add<LineStart>(made);
        TouchArea area = made.Answers(camera, sound);
        area.UseRendererBounds = false;
        area.Center = new(0, (extents.Y - handle) / 2);
        area.Extents = extents + new Vector2(0, handle / 2);
        return tool;
    }

    void AddSponge(ArtPart part)
    {
        SceneObject made = bench.PlaceWhole(part, sheet);
        Sponge sponge = Author.Add<Sponge>(made);
        sponge.Squeaks = StageSet.Takes("balloon-squeak");
        TouchArea area = made.Answers(camera, "squish");
        area.Priority = 1;
        // Around its foam, fingers paint.
        Bounds shape = bench.Whole(part)!.Bounds;
        (area.UseRendererBounds, area.Center, area.Extents) = (false, shape.Center.AsVector2(), shape.Extents.AsVector2());
        SceneObject source = Author.Object("bubbles", made);
        ParticleSystem foam = sponge.Foam = Particles.Add(bench, source, "painting/soap-bubble", "painting/soap-small", "painting/wet-drop").In(sheet);
        foam.Rate = 22;
        foam.PlaysOnWake = false;
        foam.Area = new(1.5f, 0.9f);
        foam.IsAreaRound = true;
        foam.Life = new(0.4f, 0.8f);
        foam.Size = new(0.5f, 1.1f);
        foam.StartSpeed = new(0, 0.3f);
        foam.Spread = 180;
        foam.SizeOverLife = new(new CurveKey(0, 0.3f, 0, 5), new CurveKey(0.3f, 1), new CurveKey(1, 0, -2));
    }

    static LineOptions LineOf((float Slow, float Fast) width)
    {
        // A hundred pixels make a unit of the scene.
        const float Pixel = 0.01f / Paper.LineUnit;
        return new(Overdraw: 1.2f * Pixel, VelocityMax: 1400 * Pixel, VelocityMin: 100 * Pixel, VelocitySmoothing: 0.2f, width.Fast * Pixel, width.Slow * Pixel, RoundCorner);
    }
}

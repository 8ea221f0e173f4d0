using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>The drawings of "pages.svg" on a canvas. Its first comment says how each is meant.</summary>
static class PageArt
{
    public const string Sheet = "pages";

    public static readonly Color Ink = Color.Parse("#33384A"), Paper = Color.Parse("#FFF6E4"), Aside = Color.Parse("#5E6B70"), Wrong = Color.Parse("#B23F27");
    public static readonly Color Sea = Color.Parse("#2C7778"), Brick = Color.Parse("#D9583B"), Backdrop = Color.Parse("#D9E9DF");

    public const float HeadingSize = 34, TextSize = 26, SmallSize = 20;

    /// <summary>The drawings that stretch: the size for which each is drawn, and how far from the left, lower, right and upper edge it keeps its shape.</summary>
    static readonly (string Name, Vector2 Size, Vector4 Border)[] s_Stretching =
    [
        ("card-large", new(760, 520), new(44)), ("card-medium", new(520, 340), new(44)), ("card-small", new(340, 200), new(44)),
        ("header", new(744, 84), new(96, 30, 96, 30)), ("button-", new(320, 72), new(34)), ("link-line-", new(160, 8), new(12, 4, 12, 4)),
        ("field-", new(420, 72), new(30)), ("drop-down-", new(420, 72), new(30)), ("focus-rim", new(140, 78), new(32)),
        ("list", new(420, 290), new(30)), ("row-line", new(340, 3), new(8, 1, 8, 1)), ("row-", new(368, 60), new(52, 14, 20, 14)),
        ("scroll-track", new(12, 220), new(6, 10, 6, 10)), ("scroll-thumb", new(12, 84), new(6, 10, 6, 10)),
        ("progress-track", new(460, 26), new(16, 13, 16, 13)), ("progress-fill", new(266.8f, 22), new(14, 11, 14, 11)),
        ("toast", new(520, 76), new(34, 30, 34, 30)), ("offer", new(700, 390), new(44)),
    ];

    /// <summary>Shows a drawing on the object, in the object's size.</summary>
    public static MeshImage Show(Workbench bench, SceneObject on, string drawing)
    {
        MeshImage image = Author.Add<MeshImage>(on);
        image.Drawing = MeshOf(bench, drawing);
        (_, image.DrawnSize, image.Border) = Array.Find(s_Stretching, known => drawing.StartsWith(known.Name, StringComparison.Ordinal) && !drawing.StartsWith("offer-"));
        return image;
    }

    /// <summary>Shows a drawing on an object of its own, which fills the one above it or, with a size, stands in its middle.</summary>
    public static MeshImage Add(Workbench bench, SceneObject parent, string drawing, Vector2? size = null)
    {
        SceneObject on = Author.Object(drawing, parent);
        if (size is { } own)
            on.Transform.Size = own;
        else
            on.Transform.Stretch();
        return Show(bench, on, drawing);
    }

    /// <summary>How a control looks in its three states: NAME-rest, NAME-pressed, NAME-off.</summary>
    public static StateDrawings States(Workbench bench, string name, string suffix = "") =>
        new(MeshOf(bench, $"{name}-rest{suffix}"), MeshOf(bench, $"{name}-pressed{suffix}"), MeshOf(bench, $"{name}-off{suffix}"));

    public static Mesh MeshOf(Workbench bench, string drawing) => bench.Whole(bench.Drawing(Sheet)[drawing]) ?? throw new BadDataException($"nothing is drawn in '{drawing}'");
}

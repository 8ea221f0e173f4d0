using DezoDrawing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>The paper, and what is painted with. As long as the game runs, whoever comes back finds the painting as it was.</summary>
public sealed partial class Easel : Component
{
    /// <summary>In seconds of painting.</summary>
    const float WorthKeeping = 1;

    static readonly PerSession<KeptPainting?> s_Kept = new();

    [SceneData] public List<Crayon> Crayons { get; set; } = [];
    [SceneData] public List<Brush> Brushes { get; set; } = [];

    [SceneData] public partial DrawingController? Controller { get; set; }

    public DrawingSurface? Surface => Controller?.Surface;
    public LineDrawingTool? Tool => Controller?.Tool as LineDrawingTool;

    /// <summary>Seconds for which somebody has painted since the picture was last photographed or wiped away.</summary>
    public float Painted { get; set; }

    public bool IsWorthKeeping => Painted >= WorthKeeping;

    /// <summary>Where somebody paints, in the scene. With several fingers, the latest.</summary>
    public Vector2? Finger => Controller is { Touches: [.., { } latest] } && Surface is { Camera: { } camera } surface
        ? CameraUtils.TouchToWorldPoint(latest, surface.Transform, camera).AsVector2()
        : null;

    public Crayon? Crayon { get; private set; }
    public Brush? Brush { get; private set; }

    public void Choose(Crayon crayon)
    {
        Crayon?.IsChosen = false;
        (Crayon = crayon).IsChosen = true;
        Tool?.Color = crayon.Color;
        foreach (Brush brush in Brushes)
            brush.Dip(crayon.Color);
    }

    public void Choose(Brush brush)
    {
        Brush?.IsChosen = false;
        (Brush = brush).IsChosen = true;
        Tool?.Options = brush.Line;
    }

    protected override void Start()
    {
        Surface?.InitializeSurfaceAndRenderTexture();
        Controller?.IsAllowedToDrawWithTouch = IsOnPaper;
        KeptPainting kept = s_Kept.Value ?? new(null, 0, Crayons.Count / 2, Brushes.Count / 2);
        if (kept.Picture is { } picture)
            Surface?.Load(picture);
        Painted = kept.Painted;
        if (Crayons.Count > 0)
            Choose(Crayons[kept.Crayon]);
        if (Brushes.Count > 0)
            Choose(Brushes[kept.Brush]);
    }

    protected override void Update()
    {
        if (Controller is { Touches.Count: > 0 })
            Painted += Clock.Delta;
    }

    protected override void Disabled()
    {
        Controller?.EndTouches();
        Controller?.Render();
        if (Surface?.SaveToTexture2D() is { } picture)
            s_Kept.Value = new(picture, Painted, Crayon is { } crayon ? Crayons.IndexOf(crayon) : 0, Brush is { } brush ? Brushes.IndexOf(brush) : 0);
    }

    /// <summary>A finger may come from the table, and a line may run over the edge of the paper and back.</summary>
    bool IsOnPaper(Touch touch) => Surface?.Camera is { } camera && camera.ScreenToViewport(new(touch.Position, 0)) is { X: >= 0 and <= 1, Y: >= 0 and <= 1 };

    sealed record KeptPainting(Texture? Picture, float Painted, int Crayon, int Brush);
}

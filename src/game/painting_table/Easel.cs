using DezoDrawing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>The paper, and what is painted with. Whoever comes back finds it all as it was.</summary>
public sealed partial class Easel : Component
{
    /// <summary>How many places are compared when somebody looks for a free one.</summary>
    const int Trials = 40;

    /// <summary>How long a finger presses at most while somebody paints, in seconds. Whatever lies there longer is the painter's hand.</summary>
    public const float LongestPress = 1;

    const string CrayonKey = "Painting.Crayon", BrushKey = "Painting.Brush";

    /// <summary>How long after a mark somebody still counts as busy with the paper, in seconds.</summary>
    const float Pause = 0.3f;

    readonly PropertyBlock m_Ink = new();
    float m_LastMark = float.MinValue, m_LastStroke = float.MinValue;

    /// <summary>All that leaves the table for the paper.</summary>
    Wanderer[] m_Wanderers = [];

    [SceneData] public List<Crayon> Crayons { get; set; } = [];
    [SceneData] public List<Brush> Brushes { get; set; } = [];

    /// <summary>Whatever shows the colour of the chosen crayon, on brushes and elsewhere: white as it was drawn.</summary>
    [SceneData] public List<Renderer> Paints { get; set; } = [];

    [SceneData] public partial DrawingController? Controller { get; set; }

    [FindBelow] partial Sponge? Sponge { get; }

    public DrawingSurface? Surface => Controller?.Surface;
    public LineDrawingTool? Tool => Controller?.Tool as LineDrawingTool;

    /// <summary>The rectangle in the scene around all that has been painted on the paper since it was last photographed.</summary>
    public Rect? Fresh { get; set; }

    /// <summary>The painting on the paper.</summary>
    internal Artwork Artwork { get; set; }

    /// <summary>Whether a photo shows the painting as it is, or nothing on the paper needs one.</summary>
    public bool IsPhotographed => Artwork.Photo is not null;

    /// <summary>Whether nothing is to be seen on the paper.</summary>
    public bool IsBlank => Look().IsBlank;

    /// <summary>Whether somebody paints, prints or wipes just now, and wants to see it.</summary>
    public bool IsInUse => Clock.Now - m_LastMark < Pause;

    /// <summary>Where somebody paints, in the scene. With several fingers, the latest.</summary>
    public Vector2? Finger => Controller is { Touches: [.., { } latest] } && Surface is { Camera: { } camera } surface
        ? CameraUtils.TouchToWorldPoint(latest, surface.Transform, camera).AsVector2()
        : null;

    /// <summary>Where the paper lies in the scene.</summary>
    public Rect Paper
    {
        get
        {
            if (Surface?.Camera is not { } camera)
                return default;
            Vector2 half = new Vector2(camera.Aspect, 1) * camera.OrthographicSize;
            return new(camera.Transform.Position.AsVector2() - half, half * 2);
        }
    }

    public Crayon? Crayon { get; private set; }
    public Brush? Brush { get; private set; }

    public void Choose(Crayon crayon)
    {
        Crayon?.IsChosen = false;
        (Crayon = crayon).IsChosen = true;
        Tool?.Color = crayon.Color;
        m_Ink.SetColor(ShaderProperty.Color, crayon.Color);
        foreach (Renderer paint in Paints)
            paint.SetProperties(m_Ink);
        Preferences.SetInt(CrayonKey, Crayons.IndexOf(crayon));
    }

    public void Choose(Brush brush)
    {
        Brush?.IsChosen = false;
        (Brush = brush).IsChosen = true;
        Tool?.Options = brush.Line;
        Preferences.SetInt(BrushKey, Brushes.IndexOf(brush));
    }

    /// <summary>Looks at what is on the paper, with all that fingers have painted until now.</summary>
    internal Coverage Look()
    {
        Controller?.Render();
        return new(Surface);
    }

    /// <summary>Returns a place on the paper by chance, in the scene, at least so far from the edges.</summary>
    public Vector3 SomewhereOnPaper(float margin)
    {
        Rect paper = Paper;
        return new(Chance.Range(paper.X + margin, paper.Max.X - margin), Chance.Range(paper.Y + margin, paper.Max.Y - margin), 0);
    }

    /// <summary>Returns such a place around which, as far as the margin, little is painted: nothing while there is room.</summary>
    public Vector3 SomewhereFree(float margin)
    {
        Coverage coverage = Look();
        Rect paper = Paper;
        return Enumerable.Range(0, Trials).Select(_ => SomewhereOnPaper(margin)).MinBy(place =>
        {
            // Several can be on their way at once.
            bool isTaken = Array.Exists(m_Wanderers, one => one is Stencil { Goal: { } goal } && Vector3.Distance(goal, place) < 2 * margin);
            Vector2 middle = place.AsVector2() - paper.Min, reach = new(margin);
            return (isTaken, coverage.Count((middle - reach) / paper.Size, (middle + reach) / paper.Size));
        });
    }

    /// <summary>Whether a touch beside the paper means nothing there: it is the hand of somebody who has painted with another finger meanwhile.</summary>
    /// <param name="longestPress">How long it counts as a finger all the same, in seconds: others may play there.</param>
    public bool IsResting(Touch touch, float longestPress = LongestPress) => !touch.IsPull && touch.Duration > longestPress && m_LastStroke > touch.Timestamp;

    /// <summary>Tells the easel that somebody changes what is on the paper just now.</summary>
    public void Mark() => m_LastMark = Clock.Now;

    /// <summary>Tells the easel that somebody has left colour at a place, in the scene.</summary>
    public void Mark(Vector2 place)
    {
        Mark();
        if (Paper.Contains(place))
            AddFresh(place);
    }

    /// <summary>Tells the easel that a photo shows all that is on the paper.</summary>
    /// <param name="file">Its name; none when it can't be kept.</param>
    internal void OnPhotographed(string? file)
    {
        Fresh = null;
        Artwork = Artwork with { Photo = file };
    }

    /// <summary>Prints a white form in a colour: as much of it as lies on the paper. Place, angle and size are those of the scene.</summary>
    /// <returns>False when all of it lies beside the paper.</returns>
    public bool Print(Mesh form, Color color, Vector3 place, float angle, float size)
    {
        if (Surface is not { Transform.Parent: { } paper } surface || Tool?.Material is not { } material)
            return false;
        Matrix4x4 toPaper = Matrix4x4.CreateScale(size / paper.Scale.X) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(angle))
            * Matrix4x4.CreateTranslation(paper.ToLocalPoint(place) with { Z = 0 });
        Vector2 half = surface.Size / 2;
        if (!Reaches(form, toPaper, half))
            return false;
        // What fingers have painted until now lies below.
        Controller?.Render();
        m_Ink.SetColor(ShaderProperty.Color, color);
        Matrix4x4 toPicture = Stagehand.Camera.Orthographic(-half.X, half.X, -half.Y, half.Y, -1, 1);
        surface.Invoke((form, toPaper, material, toPicture, m_Ink), static print => Pen.Mesh(print.form, print.toPaper, print.material, print.toPicture, print.m_Ink));
        Mark();
        // The middle of the form may lie beside the paper.
        AddFresh(Vector2.Clamp(place.AsVector2(), Paper.Min, Paper.Max));
        return true;
    }

    protected override void Start()
    {
        Surface?.InitializeSurfaceAndRenderTexture();
        m_Wanderers = FindAllBelow<Wanderer>();
        Controller?.IsAllowedToDrawWithTouch = MayPaint;
        if (Surface is { } surface)
        {
            KeptPaper.Current.PutOn(surface);
            Artwork = KeptPaper.Current.Artwork;
            Fresh = IsPhotographed ? null : Paper;
            StartRoutine(KeptPaper.Current.KeepUp(this, surface));
        }
        if (Crayons.Count > 0)
            Choose(Crayons[Math.Clamp(Preferences.GetInt(CrayonKey, Crayons.Count / 2), 0, Crayons.Count - 1)]);
        if (Brushes.Count > 0)
            Choose(Brushes[Math.Clamp(Preferences.GetInt(BrushKey, Brushes.Count / 2), 0, Brushes.Count - 1)]);
    }

    protected override void Update()
    {
        if (Controller is not { Touches.Count: > 0 } controller || Surface is not { Camera: { } camera } surface)
            return;
        Mark();
        foreach (Touch touch in controller.Touches)
        {
            // One that only rests adds nothing.
            if (!touch.IsBegan && touch.Position == touch.PreviousPosition)
                continue;
            // A hand that lies on the paper trembles.
            if (touch.IsPull)
                m_LastStroke = Clock.Now;
            Mark(CameraUtils.TouchToWorldPoint(touch, surface.Transform, camera).AsVector2());
        }
    }

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            Keep();
    }

    /// <summary>Keeps the painting when somebody turns to another window: this one may soon be closed.</summary>
    protected override void FocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            Keep();
    }

    protected override void Disabled() => Keep();

    /// <summary>Keeps the painting for the next visit. Lines that fingers are still painting end where they are.</summary>
    void Keep()
    {
        Controller?.EndTouches();
        Sponge?.Finish();
        Controller?.Render();
        if (Surface is { RenderTexture: not null } surface)
            KeptPaper.Current.Keep(surface, Artwork);
    }

    void AddFresh(Vector2 place)
    {
        Fresh = Fresh is { } fresh ? Rect.FromMinMax(Vector2.Min(fresh.Min, place), Vector2.Max(fresh.Max, place)) : new(place, default);
        Artwork = Artwork.Painted();
    }

    /// <summary>Whether a corner of the form lies on a paper of that half size, around whose middle its places are.</summary>
    static bool Reaches(Mesh form, in Matrix4x4 toPaper, Vector2 half)
    {
        foreach (Vector3 corner in form.Vertices)
        {
            Vector2 at = Vector2.Abs(Vector3.Transform(corner, toPaper).AsVector2());
            if (at.X < half.X && at.Y < half.Y)
                return true;
        }
        return false;
    }

    /// <summary>Whether a touch may begin a line. It may come from the table, and the line may run over the edge of the paper and back.</summary>
    bool MayPaint(Touch touch)
    {
        if (Surface?.Camera is not { } camera || camera.ScreenToViewport(new(touch.Position, 0)) is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 })
            return false;
        foreach (Wanderer one in m_Wanderers)
        {
            if (one.IsMeantBy(touch))
                return false;
        }
        return true;
    }
}

/*
 * Stores points in numbered series and plots the newest as lines or bars in a window that can be
 * dragged. Points come through AddPoint, from callers or from LateUpdate for series with a
 * callback. While the component is enabled, the panel's Drawing event runs Draw, which sets
 * GuiRect and GraphRect before Render scales the values to them. A caller with its own titles must
 * call Init before AddSeries, which otherwise fills in defaults. The graphs share the focused
 * window's number and the height at which the next window opens.
 */
namespace DezoDebug;

/// <summary>
/// Plots numbers in a window of its own, for whoever wants to see how a value changes:
/// <c>thing.Add&lt;Graph&gt;().AddSeries("speed", () => speed)</c>.
/// </summary>
public sealed class Graph : TouchedWindow
{
    public const int DefaultMaxSamples = 500;
    const float Height = 100, LeastPixelsPerBar = 6;
    static readonly Vector2 s_Margin = new(8, 8);
    const float TitleHeight = 18;

    static readonly PerSession<int> s_FocusedWindowId = new();
    static readonly PerSession<float> s_NextWindowStartY = new();

    /// <summary>The graph that was dragged last.</summary>
    public static int FocusedWindowId { get => s_FocusedWindowId.Value; private set => s_FocusedWindowId.Value = value; }

    public int MaxSamples { get; set; } = DefaultMaxSamples;
    public GraphFormatParams Format { get; set; } = new("", "");
    public List<Series> SeriesList { get; set; } = [];
    public int SeriesCount => SeriesList.Count;
    public bool IsInitialized { get; set; }
    public int WindowId => InstanceNumber;

    /// <summary>The window, in the panel's units. Without a width until it is first drawn.</summary>
    public Rect GuiRect { get => WindowRect; set => WindowRect = value; }

    /// <summary>Where the values are plotted, in pixels from the lower left corner.</summary>
    public Rect GraphRect { get; set; }

    protected override bool IsOpen => IsOn;

    public void Init(string title, string xAxisName, string yAxisName, int maxSamples)
    {
        // AddSeries and Start come here too, through EnsureInitialized. Without this check, Start
        // would throw away the series and titles set up before it.
        if (IsInitialized)
            return;
        SeriesList = [];
        Format = new(title, xAxisName, yAxisName);
        MaxSamples = maxSamples;
        IsInitialized = true;
    }

    /// <returns>The number of the series.</returns>
    public int AddSeries(string name, Func<float>? sampleCallback, Color32 color, GraphStyle style = GraphStyle.Line)
    {
        EnsureInitialized();
        SeriesList.Add(new(new(name, color, style), sampleCallback));
        return SeriesList.Count - 1;
    }

    public int AddSeries(string name, GraphStyle style = GraphStyle.Line) => AddSeries(name, null, style);

    public int AddSeries(string name, Func<float>? sampleCallback, GraphStyle style = GraphStyle.Line)
    {
        // Init replaces Format and with it the colour counter, so it must run before a colour is
        // taken. Otherwise the first colour would come from the discarded Format, and the second
        // series would be red as well.
        EnsureInitialized();
        return AddSeries(name, sampleCallback, Format.NextAutoColor(), style);
    }

    /// <summary>Removes a series. Those after it move up.</summary>
    public void RemoveSeries(int seriesIndex)
    {
        if (Find(seriesIndex) is { } series)
            SeriesList.Remove(series);
    }

    /// <summary>Adds a point to a series. The oldest points make room for it.</summary>
    public void AddPoint(int seriesIndex, Vector2 point)
    {
        if (Find(seriesIndex) is not { } series)
            return;
        // Room is made before the point is added, so with MaxSamples at 500 the list settles at
        // 501 points. Zero or less turns the trimming off.
        if (MaxSamples > 0 && series.Data.Count > MaxSamples)
            series.Data.RemoveRange(0, series.Data.Count - MaxSamples);
        series.Data.Add(point);
    }

    public void AddPoint(int seriesIndex, float x, float y) => AddPoint(seriesIndex, new Vector2(x, y));
    /// <summary>
    /// The time is stored as X, but the plot reads just Y and spaces the points evenly.
    /// </summary>
    public void AddPoint(int seriesIndex, float yt) => AddPoint(seriesIndex, Clock.Now, yt);
    public void AddPoint(Vector2 point) => AddPoint(0, point);
    public void AddPoint(float x, float y) => AddPoint(0, x, y);
    public void AddPoint(float yt) => AddPoint(0, yt);

    public void SetYAxisRange(float minY, float maxY) => (Format.UseManualYAxisRange, Format.ManualYAxisRange) = (true, new(minY, maxY));
    public void SetAutoYAxisRange() => Format.UseManualYAxisRange = false;

    public SeriesFormatParams GetSeriesFormat(int seriesIndex) => Find(seriesIndex)?.Format ?? default;
    public void SetSeriesFormat(int seriesIndex, SeriesFormatParams format) => Find(seriesIndex)?.Format = format;
    /// <summary>
    /// The format is a struct, so a changed copy has to be written back. With a wrong number both
    /// calls do nothing.
    /// </summary>
    public void SetSeriesName(int seriesIndex, string name) =>
        SetSeriesFormat(seriesIndex, GetSeriesFormat(seriesIndex) with { Name = name });
    public void SetSeriesStyle(int seriesIndex, GraphStyle style) =>
        SetSeriesFormat(seriesIndex, GetSeriesFormat(seriesIndex) with { Style = style });
    public void SetSeriesColor(int seriesIndex, Color32 color) =>
        SetSeriesFormat(seriesIndex, GetSeriesFormat(seriesIndex) with { PrimaryColor = color });
    public void SetSeriesSampleCallback(int seriesIndex, Func<float>? callback) => Find(seriesIndex)?.AutoSampleCallback = callback;

    protected override void Enabled() => DevUI.Instance.Drawing += Draw;

    protected override void Start() => EnsureInitialized();

    protected override void LateUpdate()
    {
        // Counting by index lets a callback add a series; a foreach would throw when the list
        // changed.
        for (int i = 0; i < SeriesList.Count; i++)
        {
            if (SeriesList[i].AutoSampleCallback is { } sample)
                AddPoint(i, sample());
        }
    }

    protected override void Disabled()
    {
        base.Disabled();
        DevUI.Current?.Drawing -= Draw;
    }

    void EnsureInitialized() => Init(Name, "X", Name, DefaultMaxSamples);

    /// <summary>
    /// Null for a number out of range is what lets the methods that take one ignore it instead of
    /// throwing.
    /// </summary>
    Series? Find(int index) => index >= 0 && index < SeriesList.Count ? SeriesList[index] : null;

    void Draw()
    {
        float scale = DevUI.Instance.Scale;
        Vector2 screen = new Vector2(Session.Current.Picture.Width, Session.Current.Picture.Height) / scale;
        // No width means never drawn. New graphs stack downwards in strips of 100 and wrap round:
        // on a screen 540 high they start at 0, 100 and so on to 500, then at 60.
        if (GuiRect.Width == 0)
        {
            GuiRect = new(0, s_NextWindowStartY.Value, screen.X, Height);
            s_NextWindowStartY.Value = (s_NextWindowStartY.Value + Height) % screen.Y;
        }
        Rect before = GuiRect;
        // GuiRect counts from the top, GraphRect from the bottom, so Y is turned over. For a
        // window from 0 to 100 on a screen 540 high, the plot starts at 448 and is 74 high, which
        // leaves 18 for the title.
        Vector2 corner = new(GuiRect.X + s_Margin.X, screen.Y - GuiRect.Max.Y + s_Margin.Y);
        GraphRect = new(corner * scale, (GuiRect.Size - new Vector2(s_Margin.X * 2, TitleHeight + s_Margin.Y)) * scale);
        DrawWindow(Format.Title, Render, new Color(0.5f, 0.5f, 0.5f, FocusedWindowId == WindowId ? 0.5f : 0.25f));
        // A changed corner after DrawWindow means it was dragged. The stronger background follows
        // at the next drawing.
        if (GuiRect.Min != before.Min)
            FocusedWindowId = WindowId;
    }

    void Render()
    {
        int bars = SeriesList.Count(static series => series.Format.Style == GraphStyle.Bar);
        // A step has at least 6 pixels for every bar series plus one share for the gap. At 1888
        // pixels and 500 samples, lines alone get 6 rather than 3, so 314 points fit.
        int pixels = (int)MathF.Max(MathF.Floor(GraphRect.Width / Math.Max(MaxSamples, 1)), (bars + 1) * LeastPixelsPerBar);
        int visible = (int)(GraphRect.Width / pixels);
        Vector2 range = Format.UseManualYAxisRange ? Format.ManualYAxisRange : CalcYRange(visible);
        // Zero is drawn into the range, also a manual one, so that the axis lies at its true
        // height: 5 to 20 becomes 0 to 20.
        range = range.X > 0 ? range with { X = 0 } : range.Y < 0 ? range with { Y = 0 } : range;

        float zero = HeightOf(0, range);
        Gui.Stroke(new(GraphRect.X, zero), new(GraphRect.Max.X, zero), Format.XAxis.LineColor);
        Gui.Stroke(GraphRect.Min, new(GraphRect.X, GraphRect.Max.Y), Format.YAxis.LineColor);
        int bar = 0;
        foreach (Series series in SeriesList)
        {
            int shown = Math.Min(visible, series.Data.Count);
            float left = (int)GraphRect.Max.X - pixels * shown;
            if (series.Format.Style == GraphStyle.Bar)
                RenderBars(series, range, left, pixels, shown, bar++, bars);
            else
                RenderLine(series, range, left, pixels, visible);
        }
    }

    void RenderLine(Series series, Vector2 range, float x, int step, int visible)
    {
        if (series.Data.Count == 0)
            return;
        // Starts one point early if there are more than fit: of 400 points with 314 visible, it
        // begins at index 85, and 314 strokes end at the right edge.
        int first = Math.Max(1, series.Data.Count - visible) - 1;
        Vector2 from = new(x, HeightOf(series.Data[first].Y, range));
        for (int i = first + 1; i < series.Data.Count; i++)
        {
            Vector2 to = new(from.X + step, HeightOf(series.Data[i].Y, range));
            Gui.Stroke(from, to, series.Format.PrimaryColor);
            from = to;
        }
    }

    void RenderBars(Series series, Vector2 range, float x, int step, int shown, int bar, int bars)
    {
        // The spare share is split between both sides: with a step of 18 and two bars, each is 6
        // wide, at 3 and 9.
        int width = step / (bars + 1);
        float zero = HeightOf(0, range);
        for (int i = series.Data.Count - shown; i < series.Data.Count; i++, x += step)
        {
            float top = HeightOf(series.Data[i].Y, range);
            Gui.Fill(new(x + (bar + 0.5f) * width, MathF.Min(zero, top), width, MathF.Abs(top - zero)), series.Format.PrimaryColor);
        }
    }

    /// <summary>The lowest and the highest value that is seen.</summary>
    Vector2 CalcYRange(int visible)
    {
        // The range starts inside out, so the first value replaces both ends. If it is still so
        // afterwards, there were no points.
        Vector2 range = new(float.MaxValue, -float.MaxValue);
        foreach (Series series in SeriesList)
        {
            for (int i = Math.Max(series.Data.Count - visible, 0); i < series.Data.Count; i++)
                range = new(MathF.Min(range.X, series.Data[i].Y), MathF.Max(range.Y, series.Data[i].Y));
        }
        return range.X > range.Y ? default : range;
    }

    /// <summary>
    /// A range without extent puts everything on the lower edge, which avoids dividing by zero.
    /// Values outside a manual range stick to the nearer edge.
    /// </summary>
    float HeightOf(float value, Vector2 range) =>
        GraphRect.Y + (range.Y > range.X ? GraphRect.Height * Math.Clamp((value - range.X) / (range.Y - range.X), 0, 1) : 0);
}

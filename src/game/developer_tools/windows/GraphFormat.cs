namespace DezoDebug;

public enum GraphStyle { Line, Bar }

public record struct AxisFormatParams(Color32 LineColor, string Name)
{
    public AxisFormatParams(string name) : this(new(128, 128, 128), name) { }
}

public record struct SeriesFormatParams(string? Name, Color32 PrimaryColor, GraphStyle Style = GraphStyle.Line);

/// <summary>A row of numbers, which somebody adds to or which asks for them itself.</summary>
public sealed class Series(SeriesFormatParams format, Func<float>? autoSampleCallback)
{
    public SeriesFormatParams Format { get; set; } = format;

    /// <summary>The points of the series, oldest first.</summary>
    public List<Vector2> Data { get; } = [];

    /// <summary>Gives the series its next number. It is asked once in each frame.</summary>
    public Func<float>? AutoSampleCallback { get; set; } = autoSampleCallback;
}

public sealed class GraphFormatParams(string title, string xAxisLabel, string yAxisLabel)
{
    const byte Alpha = 192;

    public static readonly IReadOnlyList<Color32> AutoColors =
    [
        new(255, 0, 0, Alpha), new(0, 0, 255, Alpha), new(255, 255, 0, Alpha), new(0, 255, 0, Alpha),
        new(255, 0, 255, Alpha), new(0, 255, 255, Alpha), new(255, 128, 0, Alpha), new(0, 128, 255, Alpha),
        new(255, 255, 128, Alpha), new(128, 255, 0, Alpha), new(255, 128, 255, Alpha), new(128, 255, 255, Alpha),
    ];

    int m_NextAutoColor;

    public GraphFormatParams(string title, string yAxisLabel) : this(title, "Time", yAxisLabel) { }

    public string Title { get; set; } = title;
    public AxisFormatParams XAxis { get; set; } = new(xAxisLabel);
    public AxisFormatParams YAxis { get; set; } = new(yAxisLabel);
    public bool UseManualYAxisRange { get; set; }

    /// <summary>The lowest and the highest value.</summary>
    public Vector2 ManualYAxisRange { get; set; }

    public Color32 NextAutoColor() => AutoColors[m_NextAutoColor++ % AutoColors.Count];
}

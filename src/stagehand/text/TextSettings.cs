namespace Stagehand;

public enum TextAlignment { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

public enum FontStyle { Normal, Bold }

/// <summary>How a text is to be laid out. Colour is no part of it: a text can change its colour without being laid out anew.</summary>
public readonly record struct TextSettings()
{
    /// <summary>Null takes <see cref="Font.Default"/>.</summary>
    public Font? Font { get; init; }
    public FontStyle Style { get; init; }

    /// <summary>The height of the font, in the units of the box.</summary>
    public float Size { get; init; } = 32;

    /// <summary>Takes the largest whole size from <see cref="MinSize"/> to <see cref="MaxSize"/> that fits, in place of <see cref="Size"/>.</summary>
    public bool HasBestFit { get; init; }
    public int MinSize { get; init; } = 10;
    public int MaxSize { get; init; } = 40;

    public TextAlignment Alignment { get; init; }
    public float LineSpacing { get; init; } = 1;

    /// <summary>Begins a new line where the box ends; without it, only where the text says so.</summary>
    public bool Wraps { get; init; } = true;

    /// <summary>Leaves out the lines for which the box is too low.</summary>
    public bool DropsLines { get; init; }

    /// <summary>Reads marks such as &lt;b&gt; in the text. Off for whatever a person has typed.</summary>
    public bool HasMarks { get; init; } = true;
}

namespace Stagehand;

public enum TextAlignment { UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft, LowerCenter, LowerRight }

public enum FontStyle { Normal, Bold }

/// <summary>How a text is to be laid out. Colour is no part of it: a text can change its colour without being laid out anew.</summary>
[SceneData]
public readonly partial record struct TextSettings()
{
    /// <summary>The font of the text; null takes <see cref="Font.Default"/>.</summary>
    [SceneData] public Font? Font { get; init; }
    [SceneData] public FontStyle Style { get; init; }

    /// <summary>The height of the font, in the units of the box.</summary>
    [SceneData] public float Size { get; init; } = 32;

    /// <summary>
    /// Whether the text takes the largest whole size from <see cref="MinSize"/> to <see cref="MaxSize"/> that fits, in place of <see
    /// cref="Size"/>.
    /// </summary>
    [SceneData] public bool HasBestFit { get; init; }
    [SceneData] public int MinSize { get; init; } = 10;
    [SceneData] public int MaxSize { get; init; } = 40;

    [SceneData] public TextAlignment Alignment { get; init; }
    [SceneData] public float LineSpacing { get; init; } = 1;

    /// <summary>Whether a new line begins where the box ends; without it, only where the text says so.</summary>
    [SceneData] public bool Wraps { get; init; } = true;

    /// <summary>Whether all lines are made about equally long, so that no single word is left for the last one.</summary>
    [SceneData] public bool HasEvenLines { get; init; }

    /// <summary>Whether lines for which the box is too low are left out.</summary>
    [SceneData] public bool DropsLines { get; init; }

    /// <summary>Whether marks such as &lt;b&gt; are read in the text. Off for whatever a person has typed.</summary>
    [SceneData] public bool ReadsMarks { get; init; } = true;
}

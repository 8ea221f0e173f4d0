using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A text that has the size of its neighbours.</summary>
[SceneData]
public readonly partial record struct TextResizerData(LocalizedTextComponent? LocalizedTextComponent, int FontSizeOffset = 0, TextUnderline? StrikeoutLine = null);

/// <summary>Gives several texts of a view one size: the one that the longest of them needs.</summary>
public sealed partial class ViewEqualTextResizerComponent : Component
{
    [SceneData] internal int m_DefaultFontSize;
    [SceneData] internal List<TextResizerData> m_TextResizerDatas = [];
    [SceneData] internal float m_DefaultTextSpacing;

    /// <summary>Gaps that shrink with the texts.</summary>
    [SceneData] internal List<LayoutElement> m_SpacingLayoutElements = [];
    [SceneData] internal ViewListener? m_ViewListener;

    public float FontSize { get; set; }
    public float FontSizePercent => m_DefaultFontSize == 0 ? 1 : FontSize / m_DefaultFontSize;

    public void SetAllTextFieldSize(float size)
    {
        foreach (TextResizerData data in m_TextResizerDatas)
            SetTextFieldSize(data.LocalizedTextComponent, size + data.FontSizeOffset);
    }

    /// <summary>Sets the size of a text. A label that looks for its own size looks no further than this.</summary>
    public static void SetTextFieldSize(LocalizedTextComponent? component, float size)
    {
        if (component.OrNull()?.PlainText is { } label)
            label.Settings = label.Settings with { Size = (int)size, MaxSize = (int)size };
    }

    public static float GetTextFieldSize(LocalizedTextComponent? component) => component.OrNull()?.PlainText?.Layout.FontSize ?? 0;

    public void AdjustStrikeoutLines()
    {
        foreach (TextResizerData data in m_TextResizerDatas)
        {
            if (data.StrikeoutLine.OrNull() is { } line)
                line.Padding = -line.Transform.SizeDelta.Y / 2;
        }
    }

    protected override void Wake()
    {
        m_ViewListener = m_ViewListener.OrNull() ?? Find<ViewListener>() ?? SceneObject.Add<ViewListener>();
        m_ViewListener.ViewRepaintImpl = _ => StartRoutine(Resize());
    }

    IEnumerator Resize()
    {
        SetAllTextFieldSize(m_DefaultFontSize);
        yield return null;
        if (m_TextResizerDatas.Count > 0)
        {
            FontSize = GetTextFieldSize(m_TextResizerDatas.MaxBy(static data => data.LocalizedTextComponent.OrNull()?.Text?.Length ?? 0).LocalizedTextComponent);
            SetAllTextFieldSize(FontSize);
        }
        foreach (LayoutElement gap in m_SpacingLayoutElements)
            gap.OrNull()?.PreferredWidth = m_DefaultTextSpacing * FontSizePercent;
        yield return null;
        AdjustStrikeoutLines();
    }
}

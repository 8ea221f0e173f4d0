using Stagehand.UI;

namespace SandaloneStore;

/// <summary>Tells whether a text needs more room than its label has.</summary>
public static class TextExtensions
{
    public static bool IsOverflowingHorizontal(this Label label) => Layout.PreferredWidth(label.Transform) > label.GetMaxWidth();
    public static bool IsOverflowingVertical(this Label label) => Layout.PreferredHeight(label.Transform) > label.GetMaxHeight();
    public static float GetMaxWidth(this Label label) => label.Transform.Rect.Width;
    public static float GetMaxHeight(this Label label) => label.Transform.Rect.Height;
}

/// <summary>
/// Makes every new text of its label small enough for one line. The one with which it starts is taken to fit.
/// </summary>
public sealed partial class SingleLineBestFit : Component
{
    const int MaxIterations = 20;

    [SceneData] internal int m_MinSize = 24;

    /// <summary>Lets a text that is still too long go on in a second line.</summary>
    [SceneData] internal bool m_MultilineOverflow = true;
    Label? m_Text;
    string m_CachedText = "";
    int m_MaxSize;
    int m_CurrentIteration;
    bool m_IsFitting;

    public Label? Text => m_Text = m_Text.OrNull() ?? Find<Label>();

    protected override void Start()
    {
        if (Text is not { } label)
            return;
        m_MaxSize = (int)label.FontSize;
        m_CachedText = label.Text;
        label.Settings = label.Settings with { HasBestFit = false, Wraps = false };
    }

    /// <summary>Makes a new text fit. This comes after whoever sets texts, so that none is seen before it fits.</summary>
    protected override void LateUpdate()
    {
        if (m_MaxSize == 0 || Text is not { } label)
            return;
        if (label.Text != m_CachedText)
        {
            m_CachedText = label.Text;
            m_CurrentIteration = 0;
            label.Settings = label.Settings with { Size = m_MaxSize, Wraps = false };
            m_IsFitting = true;
        }
        if (m_IsFitting)
            m_IsFitting = Shrink(label);
    }

    /// <summary>Makes the text smaller, step by step, until it fits. Returns true when there is more to do in the next frame: none is held up by a long text.</summary>
    bool Shrink(Label label)
    {
        while (label.IsOverflowingHorizontal())
        {
            if (label.FontSize <= m_MinSize)
            {
                if (m_MultilineOverflow)
                    label.Settings = label.Settings with { Wraps = true };
                return false;
            }
            label.FontSize--;
            if (++m_CurrentIteration > MaxIterations)
            {
                m_CurrentIteration = 0;
                return true;
            }
        }
        return false;
    }
}

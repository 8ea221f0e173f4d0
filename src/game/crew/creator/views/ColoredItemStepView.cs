using DezoCrew.Creator.Views.Controls;

namespace DezoCrew.Creator.Views;

/// <summary>A list, and beside it a wheel on which the palette lies as often as it takes to fill it.</summary>
public partial class ColoredItemStepView : PlainItemStepView, IColoredItemStepView
{
    readonly List<OptionData> m_ColorOptions = [];
    readonly Dictionary<SceneObject, OptionData> m_ColorOptionsLookup = [];

    public event Action<int>? ColorOptionDidChange;

    [SceneData, FindBelow] public partial WheelView? ColorWheel { get; set; }

    /// <summary>The template of all paint on the wheel.</summary>
    [SceneData] public partial ColorSample? ColorSampler { get; set; }

    /// <summary>What lies on the colour wheel, in its order; several options can stand for one colour.</summary>
    public IReadOnlyList<OptionData> ColorOptions => m_ColorOptions;
    public IReadOnlyDictionary<SceneObject, OptionData> ColorOptionsLookup => m_ColorOptionsLookup;

    public void InitializeColorOptions(Color[] colors, int selectedIndex)
    {
        ClearAllColorOptions();
        if (colors.Length > 0)
            FillWheel(colors);
        ColorWheel?.DeleteStoredColorOptions();
        SelectColorOption(selectedIndex, animated: false);
    }

    public void SelectColorOption(int index, bool animated)
    {
        if (index >= 0 && index < m_ColorOptions.Count)
            ColorWheel?.SetSelectedObject(m_ColorOptions[index].Shown, isAnimated: false);
    }

    public void ClearAllColorOptions()
    {
        ColorWheel?.Clear();
        m_ColorOptions.Clear();
        m_ColorOptionsLookup.Clear();
    }

    void FillWheel(Color[] colors)
    {
        if (ColorSampler is not { } template || ColorWheel is not { } wheel)
            return;
        int rounds = (Math.Max(WheelView.VisibleElementCount, colors.Length) + colors.Length - 1) / colors.Length;
        for (int i = 0; i < rounds * colors.Length; i++)
        {
            int color = i % colors.Length;
            SceneObject paint = template.SceneObject.CopyOffStage();
            paint.Find<ColorSample>()!.Color = colors[color];
            paint.IsActive = true;
            wheel.Add(paint, isFillerElement: i >= colors.Length);
            OptionData option = new(color, paint, isNewContent: false) { IsPlaceholder = false };
            m_ColorOptions.Add(option);
            m_ColorOptionsLookup.Add(paint, option);
        }
    }

    [ListensTo(nameof(ColorWheel))]
    void SelectionDidChange(SceneObject selected)
    {
        if (m_ColorOptionsLookup.TryGetValue(selected, out OptionData? option))
            ColorOptionDidChange?.Invoke(option.Index);
    }
}

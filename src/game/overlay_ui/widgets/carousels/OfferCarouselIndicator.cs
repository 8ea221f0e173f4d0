/*
 * Keeps a row of toggles in step with a carousel's pages, and turns a touch on one into a page
 * change. A new page count, or the frame after the component is enabled, leads to
 * UpdateIndicatorCount, which adds or removes dots at the end and then marks the current page. A
 * coming page change only moves the mark. A shared flag tells marks set by code from touches.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A dot for each page of a carousel. The one that is on shows where it is; a touch on another leads there.</summary>
public sealed partial class OfferCarouselIndicator : Component
{
    readonly List<Toggle> m_Indicators = [];
    bool m_IsUpdatingSelectedIndicator;

    [SceneData] internal InteractiveCarousel? m_Carousel;

    /// <summary>The dot of which each page gets a copy. It belongs to a group, in which only one is on.</summary>
    [SceneData] internal Toggle? m_IndicatorTemplate;

    public void UpdateIndicatorCount()
    {
        if (m_Carousel.OrNull() is not { } carousel || m_IndicatorTemplate.OrNull() is not { } template)
            return;
        // A single page gets no dots: a PageCount of 1 gives 0, while 3 gives 3.
        int count = carousel.PageCount == 1 ? 0 : carousel.PageCount;
        while (m_Indicators.Count < count)
            AddIndicator(template, m_Indicators.Count);
        while (m_Indicators.Count > count)
        {
            Toggle last = m_Indicators[^1];
            m_Indicators.RemoveAt(m_Indicators.Count - 1);
            // Cleared before the dot is switched off, so that no change of its value on the way
            // out can turn the page.
            last.ValueChanged = null;
            last.SceneObject.IsActive = false;
            last.SceneObject.Destroy();
        }
        if (count > 0)
            UpdateSelectedIndicator(carousel.PageIndex);
    }

    public void UpdateSelectedIndicator(int targetIndex)
    {
        // Without the flag, switching on a dot below would run its handler and call GoToPage for a
        // move that the carousel itself has announced.
        m_IsUpdatingSelectedIndicator = true;
        m_IndicatorTemplate.OrNull()?.Group?.SwitchAllOff();
        // An index outside the list leaves all dots off.
        if (targetIndex >= 0 && targetIndex < m_Indicators.Count)
            m_Indicators[targetIndex].Value = true;
        m_IsUpdatingSelectedIndicator = false;
    }

    protected override void Wake()
    {
        m_IndicatorTemplate.OrNull()?.SceneObject.IsActive = false;
        if (m_Carousel.OrNull() is not { } carousel)
            return;
        carousel.OnPageCountChange += UpdateIndicatorCount;
        carousel.OnPageWillChange += OnPageWillChange;
    }

    protected override void Enabled() => StartRoutine(UpdateLater());

    protected override void Destroyed()
    {
        if (m_Carousel.OrNull() is not { } carousel)
            return;
        carousel.OnPageCountChange -= UpdateIndicatorCount;
        carousel.OnPageWillChange -= OnPageWillChange;
    }

    void OnPageWillChange(int current, int target, bool isAnimated) => UpdateSelectedIndicator(target);

    void AddIndicator(Toggle template, int page)
    {
        Toggle dot = template.Copy(SceneObject);
        dot.SceneObject.IsActive = true;
        dot.SceneObject.IsLeftOutOfCopies = true;
        // Each handler keeps its own page number. It stays right because dots come and go only at
        // the end of the list.
        dot.ValueChanged = isOn =>
        {
            if (isOn && !m_IsUpdatingSelectedIndicator)
                m_Carousel.OrNull()?.GoToPage(page, true);
        };
        m_Indicators.Add(dot);
    }

    IEnumerator UpdateLater()
    {
        yield return null;
        UpdateIndicatorCount();
    }
}

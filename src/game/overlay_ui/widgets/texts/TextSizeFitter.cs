/*
 * Keeps a set of labels at one common font size. A label that is added, removed or reports
 * BecameDirty leads to Invalidate, which marks the work as open and starts a routine if none is
 * waiting. In the next frame that routine calls Apply, which measures the labels and gives them
 * the smallest size found. While the component is off only the mark is kept, and Enabled picks it
 * up.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>Gives labels that look for their own size the one that fits all of them, anew whenever one of them changes.</summary>
public sealed class TextSizeFitter : Component
{
    readonly TextLayout m_Layout = new();
    Routine? m_Coroutine;
    bool m_IsOutOfDate;

    public HashSet<Label> Values { get; } = [];

    public void Add(Label? label)
    {
        // The set refuses a label it already holds, so the handler isn't attached twice and one
        // removal is enough.
        if (!label.Exists() || !Values.Add(label))
            return;
        label.BecameDirty += Invalidate;
        Invalidate();
    }

    public void Add(IEnumerable<Label?>? labels)
    {
        foreach (Label? label in labels ?? [])
            Add(label);
    }

    public void Remove(Label? label)
    {
        if (label is null || !Values.Remove(label))
            return;
        label.BecameDirty -= Invalidate;
        Invalidate();
    }

    public void Clear()
    {
        foreach (Label label in Values)
            label.BecameDirty -= Invalidate;
        Values.Clear();
        Invalidate();
    }

    /// <summary>Has the labels fitted in the next frame, however often this is called.</summary>
    public void Invalidate()
    {
        m_IsOutOfDate = true;
        if (m_Coroutine is null && IsOn)
            m_Coroutine = StartRoutine(ApplyLater());
    }

    public void Apply()
    {
        Values.RemoveWhere(static label => label.IsGone);
        int largest = 0, smallest = int.MaxValue, common = int.MaxValue;
        foreach (Label label in Values)
            (largest, smallest) = (Math.Max(largest, label.Settings.MaxSize), Math.Min(smallest, label.Settings.MinSize));
        foreach (Label label in Values)
        {
            m_Layout.Arrange(label.Text, label.Settings with { HasBestFit = true, MinSize = smallest, MaxSize = largest }, label.Transform.Rect.Size);
            // For ranges of 10 to 40 and 14 to 30, both labels are tried from 10 to 40; if 32 and
            // 22 fit, common goes to 32 and then to 22. The inner Math.Max keeps Math.Clamp from
            // throwing when the smallest minimum lies above the largest maximum.
            common = Math.Clamp(Math.Min(common, (int)m_Layout.FontSize), smallest, Math.Max(smallest, largest));
        }
        foreach (Label label in Values)
        {
            label.Settings = label.Settings with { HasBestFit = false, Size = common };
            label.Rebuild();
        }
        // Only now: what has just changed the labels must not begin it all again.
        m_Coroutine?.Stop();
        m_Coroutine = null;
        m_IsOutOfDate = false;
    }

    protected override void Enabled()
    {
        if (m_IsOutOfDate)
            Invalidate();
    }

    protected override void Disabled()
    {
        m_Coroutine?.Stop();
        m_Coroutine = null;
    }

    protected override void Destroyed() => Clear();

    IEnumerator ApplyLater()
    {
        yield return null;
        Apply();
    }
}

namespace Stagehand.UI;

/// <summary>
/// A component that tells how much room its object wants. A negative value is no opinion: the next one on the object is asked.
/// Of several opinions the one with the highest priority counts, and among equals the largest.
/// </summary>
public interface ILayoutElement
{
    /// <summary>Called before the widths are asked for, once the objects below have been measured.</summary>
    void MeasureWidth() { }

    /// <summary>Called before the heights are asked for. All widths are as they will be.</summary>
    void MeasureHeight() { }

    float MinWidth => -1;
    float MinHeight => -1;
    float PreferredWidth => -1;
    float PreferredHeight => -1;

    /// <summary>The object's share of the width that is left over.</summary>
    float FlexibleWidth => -1;
    float FlexibleHeight => -1;

    int LayoutPriority => 0;
}

/// <summary>A component that sets the size or place of its object or of those right below it.</summary>
public interface ILayoutController
{
    void ArrangeWidth();

    /// <summary>Sets the height or the place up and down. All widths are set by then.</summary>
    void ArrangeHeight();
}

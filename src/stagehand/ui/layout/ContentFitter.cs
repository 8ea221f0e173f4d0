/*
 * Writes the minimum or preferred size that Layout finds among the object's own components into
 * its Transform, one axis at a time. Layout runs this before a LayoutGroup on the same object, so
 * the group shares out the fitted size.
 */
namespace Stagehand.UI;

public enum FitMode { None, Min, Preferred }

/// <summary>Gives the object the size that its own components ask for, such as its text or its layout group.</summary>
public sealed partial class ContentFitter : Component, ILayoutController
{
    [SceneData] public FitMode Width { get; set => Change(ref field, value); }
    [SceneData] public FitMode Height { get; set => Change(ref field, value); }

    public void ArrangeWidth()
    {
        // None leaves the width alone; if no component has an opinion, the answer is 0.
        if (Width != FitMode.None)
            Transform.Size = Transform.Size with { X = Width == FitMode.Min ? Layout.MinWidth(Transform) : Layout.PreferredWidth(Transform) };
    }

    public void ArrangeHeight()
    {
        if (Height != FitMode.None)
            Transform.Size = Transform.Size with { Y = Height == FitMode.Min ? Layout.MinHeight(Transform) : Layout.PreferredHeight(Transform) };
    }

    protected override void Enabled() => Layout.MarkChanged(Transform);

    void Change(ref FitMode field, FitMode value)
    {
        field = value;
        if (IsOn)
            Layout.MarkChanged(Transform);
    }
}

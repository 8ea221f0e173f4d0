namespace Stagehand.UI;

/// <summary>
/// The room that rectangles want and get. It is worked out once a frame, before the picture, and only where something changed;
/// whoever needs the result earlier calls <see cref="Rebuild"/>.
/// </summary>
public static class Layout
{
    /// <summary>Lays out this object and everything below it now, whether it can be seen or not.</summary>
    public static void Rebuild(Transform root)
    {
        Measure(root, 0);
        Arrange(root, 0);
        Measure(root, 1);
        Arrange(root, 1);
    }

    /// <summary>Says that the object wants another size than before. Whoever arranges it does so before the next picture.</summary>
    public static void MarkChanged(Transform at)
    {
        Transform? root = IsArranging(at) ? at : null;
        for (Transform? parent = at.Parent; parent is not null && IsArranging(parent); parent = parent.Parent)
            root = parent;
        if (root is not null)
            CanvasUpdates.Current.MarkLayout(root);
    }

    public static float MinWidth(Transform at) => Ask(at, static element => element.MinWidth);
    public static float MinHeight(Transform at) => Ask(at, static element => element.MinHeight);
    public static float PreferredWidth(Transform at) => Math.Max(MinWidth(at), Ask(at, static element => element.PreferredWidth));
    public static float PreferredHeight(Transform at) => Math.Max(MinHeight(at), Ask(at, static element => element.PreferredHeight));
    public static float FlexibleWidth(Transform at) => Ask(at, static element => element.FlexibleWidth);
    public static float FlexibleHeight(Transform at) => Ask(at, static element => element.FlexibleHeight);

    /// <summary>Minimum, preferred and flexible size along one axis.</summary>
    internal static (float Min, float Preferred, float Flexible) Wanted(Transform at, int axis) => axis == 0
        ? (MinWidth(at), PreferredWidth(at), FlexibleWidth(at))
        : (MinHeight(at), PreferredHeight(at), FlexibleHeight(at));

    static float Ask(Transform at, Func<ILayoutElement, float> question)
    {
        float best = 0;
        int priority = int.MinValue;
        foreach (Component component in at.SceneObject.m_Components)
        {
            if (component is not ILayoutElement element || !component.IsOn || element.LayoutPriority < priority || question(element) is not (>= 0 and float value))
                continue;
            best = element.LayoutPriority > priority ? value : Math.Max(best, value);
            priority = element.LayoutPriority;
        }
        return best;
    }

    static void Measure(Transform at, int axis)
    {
        if (!at.SceneObject.IsActive)
            return;
        for (int i = 0; i < at.Children.Count; i++)
            Measure(at.Children[i], axis);
        foreach (Component component in at.SceneObject.m_Components)
        {
            if (component is not ILayoutElement element || !component.IsOn)
                continue;
            if (axis == 0)
                element.MeasureWidth();
            else
                element.MeasureHeight();
        }
    }

    static void Arrange(Transform at, int axis)
    {
        if (!at.SceneObject.IsActive)
            return;
        // First those that change the object's own size, then those that share it out.
        Arrange(at, axis, groups: false);
        Arrange(at, axis, groups: true);
        for (int i = 0; i < at.Children.Count; i++)
            Arrange(at.Children[i], axis);
    }

    static void Arrange(Transform at, int axis, bool groups)
    {
        foreach (Component component in at.SceneObject.m_Components)
        {
            if (component is not ILayoutController controller || !component.IsOn || component is LayoutGroup != groups)
                continue;
            if (axis == 0)
                controller.ArrangeWidth();
            else
                controller.ArrangeHeight();
        }
    }

    static bool IsArranging(Transform at)
    {
        foreach (Component component in at.SceneObject.m_Components)
        {
            if (component is ILayoutController && component.IsOn)
                return true;
        }
        return false;
    }
}

namespace Stagehand.UI;

/// <summary>A graphic as its canvas shows it, with what the objects above it have to say.</summary>
readonly record struct CanvasItem(Graphic Graphic, float Alpha, bool TakesTouches, Mask? Mask)
{
    /// <summary>Lists what lies on the canvas, in the order in which it is drawn.</summary>
    public static void Collect(Canvas canvas, List<CanvasItem> items)
    {
        items.Clear();
        State state = new(1, true, null);
        // Masks of the canvas that this one stands on don't reach it, fades do.
        if (canvas.SceneObject.Parent is { } parent)
            state = Above(parent);
        Collect(canvas.SceneObject, canvas, state, items);
    }

    static State Above(SceneObject at)
    {
        State outer = at.Parent is { } parent ? Above(parent) : new(1, true, null);
        return outer.Under(at.Find<CanvasGroup>());
    }

    static void Collect(SceneObject at, Canvas canvas, State state, List<CanvasItem> items)
    {
        if (!at.IsActive || at.Find<Canvas>() is { IsOn: true, HasOwnMeshes: true } own && own != canvas)
            return;
        state = state.Under(at.Find<CanvasGroup>());
        Mask? mask = null;
        foreach (Component component in at.m_Components)
        {
            if (!component.IsOn)
                continue;
            if (component is Graphic graphic)
                items.Add(new(graphic, state.Alpha, state.TakesTouches && graphic.IsTouchable, state.Mask));
            else if (component is Mask found)
                mask = found;
        }
        if (mask is not null)
        {
            mask.Outer = state.Mask;
            state = state with { Mask = mask };
        }
        IReadOnlyList<Transform> children = at.Transform.Children;
        for (int i = 0; i < children.Count; i++)
            Collect(children[i].SceneObject, canvas, state, items);
    }

    readonly record struct State(float Alpha, bool TakesTouches, Mask? Mask)
    {
        public State Under(CanvasGroup? group)
        {
            if (group is not { IsOn: true })
                return this;
            return group.IgnoresParents
                ? this with { Alpha = group.Alpha, TakesTouches = group.TakesTouches }
                : this with { Alpha = Alpha * group.Alpha, TakesTouches = TakesTouches && group.TakesTouches };
        }
    }
}

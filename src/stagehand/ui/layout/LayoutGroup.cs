/*
 * Lines up child rectangles along one axis, which the subclass chooses, and fits each into the
 * group's room on the other. Layout calls MeasureWidth, ArrangeWidth, MeasureHeight and
 * ArrangeHeight in this order. Measuring collects the members and sums up their wishes, which the
 * group reports as its own; arranging then shares out the size that the object really got, and
 * relies on the list and sums left by the measuring before it. Changed settings mark the layout,
 * while a changed size or set of children shows when State differs from the last snapshot.
 */
namespace Stagehand.UI;

/// <summary>Room that stays free inside a rectangle's edges.</summary>
[SceneData]
public readonly partial record struct Padding(float Left, float Right, float Top, float Bottom)
{
    public Padding(float all) : this(all, all, all, all) { }
}

/// <summary>
/// Places the rectangles right below it one after another. Those that are switched off take no room.
/// </summary>
public abstract partial class LayoutGroup : Component, ILayoutElement, ILayoutController
{
    readonly List<Transform> m_Members = [];
    readonly int m_Axis;
    Vector2 m_Min, m_Preferred, m_Flexible;
    (int Rect, int Children, int Active) m_Arranged = (-1, 0, 0);

    private protected LayoutGroup(int axis) => m_Axis = axis;

    [SceneData] public Padding Padding { get; set => Change(ref field, value); }
    [SceneData] public float Spacing { get; set => Change(ref field, value); }

    /// <summary>Where the members stand when there is room left.</summary>
    [SceneData] public TextAlignment Alignment { get; set => Change(ref field, value); }

    /// <summary>Whether the members get the width that they ask for; otherwise they keep their own.</summary>
    [SceneData] public bool SetsWidth { get; set => Change(ref field, value); } = true;
    [SceneData] public bool SetsHeight { get; set => Change(ref field, value); } = true;

    /// <summary>Whether the members share all the width that is left, also those that don't ask for more.</summary>
    [SceneData] public bool FillsWidth { get; set => Change(ref field, value); }
    [SceneData] public bool FillsHeight { get; set => Change(ref field, value); }

    public float MinWidth => m_Min.X;
    public float MinHeight => m_Min.Y;
    public float PreferredWidth => m_Preferred.X;
    public float PreferredHeight => m_Preferred.Y;
    public float FlexibleWidth => m_Flexible.X;
    public float FlexibleHeight => m_Flexible.Y;

    public void MeasureWidth() => Measure(0);
    public void MeasureHeight() => Measure(1);
    public void ArrangeWidth() => Arrange(0);

    public void ArrangeHeight()
    {
        Arrange(1);
        // Taken in the last of the four passes, so that the size and children this layout worked
        // with count as known.
        m_Arranged = State;
    }

    protected override void Enabled()
    {
        CanvasUpdates.Current.Join(this);
        Transform.NeedRectangle();
        Layout.MarkChanged(Transform);
    }

    protected override void Disabled()
    {
        // The parent may have sized this object by the group's wishes, which no longer count once
        // it is off.
        CanvasUpdates.Current.Leave(this);
        if (Transform.Parent is { } parent)
            Layout.MarkChanged(parent);
    }

    /// <summary>Whether the group has another size or other members than when it was last arranged. Nobody tells it of that, so it is asked once a frame.</summary>
    internal bool IsOutOfDate => m_Arranged != State;

    (int, int, int) State
    {
        get
        {
            int active = 0;
            IReadOnlyList<Transform> children = Transform.Children;
            // Mixes the position of each active child into one number, so switching a child
            // changes it: with the second of three off, it goes 1, 31, 31 * 31 + 3 = 964.
            for (int i = 0; i < children.Count; i++)
                active = active * 31 + (children[i].SceneObject.IsActive ? i + 1 : 0);
            return (Transform.RectVersion, Transform.ChildrenVersion, active);
        }
    }

    void Measure(int axis)
    {
        CollectMembers();
        float padding = axis == 0 ? Padding.Left + Padding.Right : Padding.Top + Padding.Bottom;
        float min = 0, preferred = 0, flexible = 0;
        foreach (Transform member in m_Members)
        {
            (float Min, float Preferred, float Flexible) wanted = WantedBy(member, axis);
            if (axis == m_Axis)
            {
                min = min + wanted.Min + Spacing;
                preferred = preferred + wanted.Preferred + Spacing;
                flexible = flexible + wanted.Flexible;
            }
            else
            {
                // Across the axis members don't add up; the largest wish decides.
                min = Math.Max(min, wanted.Min);
                preferred = Math.Max(preferred, wanted.Preferred);
                flexible = Math.Max(flexible, wanted.Flexible);
            }
        }
        // The loop added a gap after each member, but gaps lie only between them: three members
        // with a spacing of 10 need 20, not 30. An empty group has none to take back.
        if (axis == m_Axis && m_Members.Count > 0)
            (min, preferred) = (min - Spacing, preferred - Spacing);
        m_Min = m_Min.WithElement(axis, min + padding);
        m_Preferred = m_Preferred.WithElement(axis, Math.Max(min, preferred) + padding);
        m_Flexible = m_Flexible.WithElement(axis, flexible);
    }

    void Arrange(int axis)
    {
        float size = Transform.Size[axis], start = axis == 0 ? Padding.Left : Padding.Top, end = axis == 0 ? Padding.Right : Padding.Bottom;
        // Column and row of the alignment become 0, 0.5 or 1: a value of 5 gives 5 % 3 = 2, so 1
        // across, and 5 / 3 = 1, so 0.5 down.
        float align = (axis == 0 ? (int)Alignment % 3 : (int)Alignment / 3) * 0.5f;
        if (axis != m_Axis)
        {
            foreach (Transform member in m_Members)
            {
                (float min, float preferred, float flexible) = WantedBy(member, axis);
                // A flexible member takes all the room inside the padding, others stop at their
                // preferred size, and none goes below its minimum even if it sticks out. With a
                // size of 100, paddings of 10 and a preferred 50, it gets 50 of 80 and, centred,
                // starts at 25.
                float own = Math.Clamp(size - start - end, min, Math.Max(min, flexible > 0 ? size : preferred));
                Place(member, axis, start + (size - start - end - own) * align, own, align);
            }
            return;
        }

        // The preferred sum already holds padding and gaps, so what is spare belongs to the
        // members alone. Flexible ones divide it by weight; without any, it only shifts the row.
        float spare = size - m_Preferred[axis], at = start, share = 0;
        if (spare > 0 && m_Flexible[axis] > 0)
            share = spare / m_Flexible[axis];
        else if (spare > 0)
            at += spare * align;
        // Below the preferred size all members shrink by the same fraction: 150 between a minimum
        // of 100 and a preferred 200 gives 0.5, halfway for each. Below the minimum it stays 0,
        // and the row runs over the end.
        float towardsPreferred = m_Preferred[axis] > m_Min[axis] ? Math.Clamp((size - m_Min[axis]) / (m_Preferred[axis] - m_Min[axis]), 0, 1) : 0;
        foreach (Transform member in m_Members)
        {
            (float min, float preferred, float flexible) = WantedBy(member, axis);
            float own = min + (preferred - min) * towardsPreferred + flexible * share;
            Place(member, axis, at, own, align);
            at += own + Spacing;
        }
    }

    void Place(Transform member, int axis, float at, float room, float align)
    {
        // A member that keeps its size is aligned within its slot: 50 in a slot of 80, centred,
        // moves by 15.
        float size = Sets(axis) ? room : member.Size[axis];
        member.PlaceInParent(axis, at + (room - size) * align, size);
    }

    (float Min, float Preferred, float Flexible) WantedBy(Transform member, int axis)
    {
        (float Min, float Preferred, float Flexible) wanted = Sets(axis) ? Layout.Wanted(member, axis) : (member.Size[axis], member.Size[axis], 0);
        // Filling raises weights only to 1, so a member that asks for 3 still gets three times the
        // share of the others.
        if (axis == 0 ? FillsWidth : FillsHeight)
            wanted.Flexible = Math.Max(wanted.Flexible, 1);
        return wanted;
    }

    bool Sets(int axis) => axis == 0 ? SetsWidth : SetsHeight;

    void CollectMembers()
    {
        m_Members.Clear();
        IReadOnlyList<Transform> children = Transform.Children;
        for (int i = 0; i < children.Count; i++)
        {
            // IsIgnored counts only while its LayoutElement is on.
            if (children[i].SceneObject.IsActive && children[i].HasRectangle && children[i].Find<LayoutElement>() is not { IsIgnored: true, IsOn: true })
                m_Members.Add(children[i]);
        }
    }

    void Change<T>(ref T field, T value) where T : struct
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsOn)
            Layout.MarkChanged(Transform);
    }
}

/// <summary>Places its members from left to right.</summary>
public sealed class HorizontalGroup() : LayoutGroup(0);

/// <summary>Places its members from top to bottom.</summary>
public sealed class VerticalGroup() : LayoutGroup(1);

/*
 * Sets the priority of touch areas from their element's index in the depth group: for the whole
 * group on enabling, then for a single element when the group raises OnSetElementDepth.
 */
using DezoTouch;
using DezoUtils;

namespace DezoApp;

/// <summary>Lets whatever lies in front in the depth group beside it be touched first.</summary>
public sealed partial class DepthGroupTouchAreaPrioritizer : Component
{
    [SceneData] public int BasePriority { get; set; }

    [Find] partial DepthGroup? DepthGroup { get; }

    protected override void Enabled()
    {
        if (DepthGroup is not { } group)
            return;
        foreach (IDepthGroupElement element in group.Elements)
            Prioritize(group, element);
    }

    [ListensTo(nameof(DepthGroup), nameof(DepthGroup.OnSetElementDepth))]
    void Prioritize(DepthGroup group, IDepthGroupElement element)
    {
        // With a base of 10, the third element gets 2 + 10 = 12.
        if (element is Component component && component.Find<TouchArea>() is { } area)
            area.Priority = IndexOf(group.Elements, element) + BasePriority;
    }

    static int IndexOf(IReadOnlyList<IDepthGroupElement> elements, IDepthGroupElement element)
    {
        int index = elements.Count - 1;
        // An element that isn't listed ends at -1, so its priority is one below the base.
        while (index >= 0 && elements[index] != element)
            index--;
        return index;
    }
}

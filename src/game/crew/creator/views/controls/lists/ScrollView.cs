using DezoAudio;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>
/// A list of cells in one or two rows. It glides under a finger, comes to rest on a cell, and a tap chooses one. Only the cells
/// near its window are switched on, and only what lies near should be loaded: see <see cref="ShouldElementLoad"/>.
/// </summary>
public sealed partial class ScrollView : GlidingList, IControlView
{
    public enum ScrollDirection { Horizontal = 0, Vertical = 1 }

    /// <summary>Slower than this, a list that nobody holds looks for the nearest cell.</summary>
    public const float MinTetherSpeed = 0.025f;

    /// <summary>The farthest from the middle of the window that a chosen cell can lie without being brought nearer, in scene units.</summary>
    const float FarFromCenter = 1;

    const string SelectElementAudio = "Select";

    /// <summary>Raised with what a child has chosen.</summary>
    public event Action<SceneObject>? SelectionDidChange;

    [SceneData] public ScrollDirection Direction { get; set; }

    /// <summary>Whether the list moves. One that stands still has all its cells on.</summary>
    [SceneData] public bool ShouldScroll { get; set; } = true;

    /// <summary>Marks the middle of the window. Without it, the middle is reckoned from the cells that fit into the view.</summary>
    [SceneData] public partial Transform? CenterMarker { get; set; }

    /// <summary>How far from the middle of the window cells are switched on.</summary>
    [SceneData] public float DistanceToEnableItems { get; set; } = 2.5f;
    [SceneData] public float DistanceToLoadItems { get; set; } = 2.2f;

    public override bool IsHorizontal => Direction == ScrollDirection.Horizontal;

    /// <summary>Where the middle of the window is in the scene, along the way of the list.</summary>
    public float ScrollCenter
    {
        get
        {
            if (CenterMarker is { } marker)
                return Along(marker.Position);
            float halfWindow = 0.5f * VisibleElements * CellStep;
            return Along(Transform.Position) + (IsHorizontal ? halfWindow : -halfWindow);
        }
    }

    [FindAnyBelow] partial AudioSet? AudioSet { get; }

    /// <summary>Brings the item's cell into the window, gliding or at once.</summary>
    public void ScrollTo(SceneObject? item, bool animated)
    {
        if (!ShouldScroll || ElementOf(item) is not { } element)
            return;
        float scroll = Vector2.Dot(element.Cell.Transform.LocalPosition.AsVector2(), ScrollVector);
        float target = GetClosestTether(Math.Clamp(scroll - CellExtent, ElementsRange.X, ElementsRange.Y), roundToHigherPosition: true);
        if (animated)
            TetherTo(target);
        else
            JumpTo(Math.Clamp(target, ElementsRange.X, ElementsRange.Y));
    }

    /// <summary>Whether the item is near enough to the window to be worth its loading.</summary>
    public bool ShouldElementLoad(SceneObject? item) => ElementOf(item) is { } element && Math.Abs(DistanceFromCenter(element)) <= DistanceToLoadItems;

    public bool IsElementVisible(SceneObject? item) => ElementOf(item) is { IsCellOn: true };

    /// <summary>Takes the list from the finger that holds it.</summary>
    public void SetLock(bool isLocked)
    {
        if (Touch is { } touch && ElementsGrabbable is { } grabbable)
            Release(grabbable, touch);
    }

    public override void Release(Grabbable grabbable, Touch touch)
    {
        // A cell whose item was destroyed has nothing to choose.
        if (Touch is { IsTap: true } && ElementOf(GetElementAt(ScenePointOf(touch))?.Element) is { } tapped)
        {
            Select(tapped, fireEvent: true);
            BringNearer(tapped);
        }
        base.Release(grabbable, touch);
    }

    public void UpdateControlView()
    {
        UpdateTetherTarget();
        if (ShouldScroll)
            UpdateScroll();
        UpdateVisibility(GetRowAt(ScrollPosition));
    }

    protected override void Wake() => ShowToCamera(SceneObject);

    protected override void Update() => UpdateControlView();

    protected override void Reset()
    {
        base.Reset();
        Direction = ScrollDirection.Vertical;
        CellSize = Vector2.One;
        CellPadding = new(0.1f);
        VisibleElements = 4;
        TetheredOffset = 3;
    }

    /// <summary>The tapped cell is brought into the window whole, with what comes after it.</summary>
    void BringNearer(Selectable element)
    {
        int index = m_ScrollElements.IndexOf(element);
        float distance = DistanceFromCenter(element);
        // Whoever heard of the choice may have filled the list anew.
        if (index < 0 || Math.Abs(distance) <= Math.Min(CellStep, FarFromCenter))
            return;
        if (distance < 0 && NumberOfSections > 1)
            index = Math.Max(index - NumberOfSections, 0);
        ScrollTo(m_ScrollElements[index].Element, animated: true);
    }

    void UpdateTetherTarget()
    {
        if (m_ScrollElements.Count == 0 || IsGrabbed || IsTethered || Math.Abs(ScrollVelocity) >= MinTetherSpeed)
            return;
        float position = ScrollPosition, nearest = m_ScrollPositions[0];
        foreach (float tether in m_ScrollPositions)
        {
            if (Math.Abs(tether - position) < Math.Abs(nearest - position))
                nearest = tether;
        }
        TetherTo(nearest);
    }

    /// <summary>Switches on what has come near the window, and off what has left it.</summary>
    void UpdateVisibility(int row)
    {
        float center = ScrollCenter;
        bool hasBegun = false;
        for (int i = Math.Max(0, row * NumberOfSections - NumberOfVisibleElements / 2); i < m_ScrollElements.Count; i++)
        {
            Selectable element = m_ScrollElements[i];
            if (!IsNear(element, center))
            {
                if (hasBegun)
                    break;
                continue;
            }
            hasBegun = true;
            if (element.IsCellOn)
                continue;
            element.IsCellOn = true;
            m_ActiveElements.Add(element);
        }
        for (int i = m_ActiveElements.Count - 1; i >= 0; i--)
        {
            Selectable element = m_ActiveElements[i];
            if (IsNear(element, center))
                continue;
            element.IsCellOn = false;
            m_ActiveElements.RemoveAt(i);
        }
    }

    bool IsNear(Selectable element, float center) => Math.Abs(Along(element.Cell.Transform.Position) - center) <= DistanceToEnableItems;

    float DistanceFromCenter(Selectable element) => Along(element.Cell.Transform.Position) - ScrollCenter;

    float Along(Vector3 scenePoint) => IsHorizontal ? scenePoint.X : scenePoint.Y;

    /// <summary>Has the touch areas of a thing look through the same camera as the list.</summary>
    void ShowToCamera(SceneObject thing)
    {
        foreach (TouchArea area in thing.FindAllBelow<TouchArea>(includeInactive: true))
            area.Camera = Camera;
    }
}

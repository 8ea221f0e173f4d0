using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Utils;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>
/// A list of things of any size, one after the other. What comes to the middle is chosen, and the list rests on it.
/// </summary>
public sealed partial class Scroller : GlidingList
{
    public enum DirectionMode { Horizontal = 0, Vertical = 1 }

    /// <summary>What is chosen already counts as a little nearer than it is, so that two can't take turns.</summary>
    const float Loyalty = 0.98f;

    readonly List<ScrollElement> m_ScrollElements = [];

    public event Action<SceneObject>? SelectionDidChange;

    [SceneData] public float ElementSpacing { get; set; }

    /// <summary>Whether things are in their places at once, instead of springing there.</summary>
    [SceneData] public bool DoesSnapElementPositions { get; set; }
    [SceneData] public float ElementResponse { get; set; }
    [SceneData] public float ElementDamping { get; set; }
    [SceneData] public DirectionMode Direction { get; set; }

    /// <summary>Slower than this, the list comes to rest on what is chosen.</summary>
    [SceneData] public float MinTetherSpeed { get; set; }

    /// <summary>Nothing else is chosen while a finger moves the list faster than this; 0 sets no limit.</summary>
    [SceneData] public float MinSelectionSpeedDragging { get; set; }
    [SceneData] public float MinSelectionSpeedFree { get; set; }

    public SceneObject? SelectedGameObject { get => field.OrNull(); private set; }

    /// <summary>The place of what is chosen, among the others.</summary>
    public Vector2 SelectedGameObjectLocalPosition { get; private set; }

    public int ElementCount => m_ScrollElements.Count;
    public override bool IsHorizontal => Direction == DirectionMode.Horizontal;

    bool CanUpdateSelectedGameObject
    {
        get
        {
            float fastest = IsGrabbed ? MinSelectionSpeedDragging : MinSelectionSpeedFree;
            return fastest <= 0 || Math.Abs(ScrollVelocity) <= fastest;
        }
    }

    public void Add(SceneObject item)
    {
        Bounds bounds = item.CalculateRendererBounds<MeshRenderer>();
        SceneObject container = SceneObject.OffStage($"{item.Name} Container");
        Layer layer = container.Add<Layer>();
        Moveable moveable = container.Add<Moveable>();
        container.Transform.Position = bounds.Center;
        ElementsLayer?.Add(layer);
        ScrollElement element = new(moveable, item, SizeOf(bounds, container));
        container.Transform.LocalScale = Vector3.One;
        Join(item, container);
        m_ScrollElements.Add(element);
    }

    /// <summary>Puts a new item in the place of an old one and destroys that. The list jumps to what is chosen.</summary>
    public void Replace(SceneObject existingItem, SceneObject newItem)
    {
        int at = IndexOf(existingItem);
        if (at < 0)
            return;
        Moveable container = m_ScrollElements[at].ContainerMoveable;
        Bounds bounds = newItem.CalculateRendererBounds<MeshRenderer>();
        container.Position = bounds.Center.AsVector2();
        Join(newItem, container.SceneObject);
        m_ScrollElements[at] = new(container, newItem, SizeOf(bounds, container.SceneObject));
        if (SelectedGameObject == existingItem)
            Select(newItem);
        PutAway(existingItem);
        ScrollTo(SelectedGameObject, animated: false);
    }

    public void Remove(SceneObject item)
    {
        int at = IndexOf(item);
        if (at < 0)
            return;
        TakeOut(item);
        PutAway(m_ScrollElements[at].ContainerMoveable.SceneObject);
        m_ScrollElements.RemoveAt(at);
        IsTethered = false;
    }

    public void Clear()
    {
        foreach (ScrollElement element in m_ScrollElements)
        {
            if (element.ContainerMoveable.Exists())
                PutAway(element.ContainerMoveable.SceneObject);
        }
        m_ScrollElements.Clear();
        Rewind();
    }

    /// <summary>Brings an item to the middle, gliding or at once.</summary>
    public void ScrollTo(SceneObject? item, bool animated)
    {
        int at = item is null ? -1 : IndexOf(item);
        if (at < 0)
            return;
        if (animated)
        {
            TetherTo(PlaceOf(m_ScrollElements[at]));
            return;
        }
        UpdateLocalElementPositions(snap: true);
        JumpTo(PlaceOf(m_ScrollElements[at]));
        UpdateSelectedGameObject();
    }

    protected override void Update()
    {
        UpdateLocalElementPositions(DoesSnapElementPositions);
        UpdateScroll();
        UpdateSelectedGameObject();
    }

    protected override void Reset()
    {
        base.Reset();
        ElementSpacing = 0.2f;
        DoesSnapElementPositions = true;
        ElementResponse = 0.05f;
        ElementDamping = 0.3f;
        (Direction, MinTetherSpeed) = (DirectionMode.Vertical, 0.025f);
    }

    static void Join(SceneObject item, SceneObject container)
    {
        PutOn(container, item);
        item.Transform.LocalScale = Vector3.One;
    }

    int IndexOf(SceneObject item)
    {
        for (int i = 0; i < m_ScrollElements.Count; i++)
        {
            if (m_ScrollElements[i].Item == item)
                return i;
        }
        return -1;
    }

    float SizeOf(in Bounds bounds, SceneObject container) =>
        Math.Abs(Vector2.Dot((bounds.Size * container.Transform.LocalScale).AsVector2(), ScrollVector));

    float PlaceOf(in ScrollElement element) => Vector2.Dot(element.ContainerMoveable.LocalPosition, ScrollVector);

    void UpdateLocalElementPositions(bool snap)
    {
        float end = 0, first = 0, last = 0;
        for (int i = 0; i < m_ScrollElements.Count; i++)
        {
            ScrollElement element = m_ScrollElements[i];
            last = end + element.Size / 2;
            first = i == 0 ? last : first;
            end += element.Size + ElementSpacing;
            Vector2 place = ScrollVector * last;
            if (snap)
                Put(element.ContainerMoveable, place);
            else
                Spring(element.ContainerMoveable, place);
            if (element.Item == SelectedGameObject)
                SelectedGameObjectLocalPosition = place;
        }
        ElementsRange = new(first, last);
    }

    static void Put(Moveable container, Vector2 place)
    {
        if (container.LocalPosition != place)
            container.LocalPosition = place;
    }

    void Spring(Moveable container, Vector2 place)
    {
        container.LocalVelocity = (container.LocalVelocity + (place - container.LocalPosition) * ElementResponse) * (1 - Math.Clamp(ElementDamping, 0, 1));
        container.ApplyVelocity();
    }

    void UpdateSelectedGameObject()
    {
        float position = ScrollPosition, least = float.PositiveInfinity;
        int nearest = -1;
        for (int i = 0; i < m_ScrollElements.Count; i++)
        {
            float distance = Math.Abs(position - PlaceOf(m_ScrollElements[i])) * (m_ScrollElements[i].Item == SelectedGameObject ? Loyalty : 1);
            if (distance < least)
                (nearest, least) = (i, distance);
        }
        if (nearest < 0)
            return;
        ScrollElement winner = m_ScrollElements[nearest];
        if (CanUpdateSelectedGameObject)
            Select(winner.Item);
        if (!IsGrabbed && !IsTethered && Math.Abs(ScrollVelocity) < MinTetherSpeed)
            TetherTo(PlaceOf(winner));
    }

    void Select(SceneObject item)
    {
        if (SelectedGameObject == item || !item.Exists())
            return;
        SelectedGameObject = item;
        SelectionDidChange?.Invoke(item);
    }

    /// <param name="Size">Along the way of the list.</param>
    readonly record struct ScrollElement(Moveable ContainerMoveable, SceneObject Item, float Size);
}

using DezoCore.Depth;

namespace DezoCrew.Creator.Views.Controls;

// What lies on the wheel. Only what is near the pointer is there to be seen, so there can be more of it than notches.
partial class WheelView
{
    /// <summary>How many things are shown at a time; a wheel should have at least as many.</summary>
    public const int VisibleElementCount = 7;

    /// <summary>Neighbours overlap by this much, in degrees, so that nothing shines through between them.</summary>
    const float RotationOffset = 0.06f;

    readonly List<WheelElement> m_Elements = [];

    /// <summary>The elements that stand for something of their own, without those that only fill the wheel.</summary>
    readonly List<WheelElement> m_ActualElements = [];
    readonly List<WheelElement> m_GarbageElements = [];
    MeshRenderer? m_WheelMesh;

    /// <summary>How far the content has been turned, in degrees.</summary>
    float m_Angle;

    /// <summary>How the things lie at the moment.</summary>
    (int Detent, int Selected, int Count) m_Layout;

    /// <summary>Turns with the wheel and carries what lies on it.</summary>
    [SceneData] public partial Transform? ContentTransform { get; set; }

    [SceneData]
    public MeshRenderer? WheelMesh
    {
        get => m_WheelMesh = m_WheelMesh.OrNull() ?? ContentTransform?.FindBelow<MeshRenderer>(includeInactive: true);
        set => m_WheelMesh = value;
    }

    /// <summary>Takes what has been cleared, until it is destroyed.</summary>
    [SceneData] public partial Layer? GarbageElementLayer { get; set; }

    /// <summary>
    /// How much farther than one unit from the middle things lie. At 0 they lie in the middle itself, and are drawn at their distance.
    /// </summary>
    [SceneData] public float ElementOffset { get; set; }

    public float Radius => WheelMesh?.Bounds.Extents.X ?? 0;
    public int ElementCount => m_Elements.Count;

    Layer ElementsLayer => Content.Find<Layer>() ?? Content.SceneObject.Add<Layer>();

    Transform Content
    {
        get
        {
            if (ContentTransform is { } content)
                return content;
            Log.Warning("No content transform was serialized for this WheelView, unexpected results may occur", this);
            return ContentTransform = Transform;
        }
    }

    /// <summary>Puts the item into the next notch. One that only fills the wheel stands for another one, in their order.</summary>
    public void Add(SceneObject item, bool isFillerElement)
    {
        SceneObject container = SceneObject.OffStage($"{item.Name} Container");
        // Whoever has filled this wheel fills the copy, too.
        container.IsLeftOutOfCopies = true;
        Layer layer = container.Add<Layer>();
        WheelElement element = container.Add<WheelElement>();
        ElementsLayer.Add(layer);
        PutInMiddle(container.Transform);
        container.Transform.LocalRotation = Quaternion.Identity;
        if (item.Find<Layer>() is { } itemLayer)
            layer.Add(itemLayer);
        else
            item.Transform.SetParent(container.Transform, keepScenePosition: false);
        PutInMiddle(item.Transform);
        (element.Cell, element.Element) = (container, item);
        Place(element, DetentDisplacement * m_Elements.Count, 0);
        m_Elements.Add(element);
        m_Layout = default;
        if (!isFillerElement)
            m_ActualElements.Add(element);
        else if (m_ActualElements.Count > 0)
            element.MappedElement = m_ActualElements[(m_Elements.Count - 1) % m_ActualElements.Count].Element;
        UpdateLocalElements();
    }

    /// <summary>Gives the item back and closes the gap.</summary>
    public void Remove(SceneObject item)
    {
        int index = IndexOf(item);
        if (index < 0)
            return;
        WheelElement element = m_Elements[index];
        if (item.OrNull()?.Find<Layer>() is { } layer)
            ElementsLayer.Add(layer);
        else
            item.OrNull()?.Transform.SetParent(Transform);
        m_Elements.RemoveAt(index);
        element.Cell.IsActive = false;
        element.Cell.Destroy();
        if (m_Elements.Count < VisibleElementCount)
            ShowAll();
        else
            UpdateLocalElements();
    }

    /// <summary>Empties the wheel and turns it back. What lay on it is seen until <see cref="DeleteStoredColorOptions"/>.</summary>
    public void Clear()
    {
        foreach (WheelElement element in m_Elements)
        {
            if (!element.Exists())
                continue;
            m_GarbageElements.Add(element);
            if (GarbageElementLayer is { } garbage && element.FindBelow<Layer>(includeInactive: true) is { } layer)
                garbage.Add(layer);
        }
        m_Elements.Clear();
        m_ActualElements.Clear();
        if (Signal is { } signal)
        {
            (signal.Index, signal.Value) = (0, 0);
            // Nothing is left to come to rest on, and nobody must hear that a new thing was chosen.
            if (signal.Context == this && signal.Type == SignalType.Self)
                signal.Unlock();
        }
        m_Spring.Velocity = 0;
        m_Spring.Target = 0;
        m_Spring.Value = 0;
        m_IsRunningOut = false;
        m_Layout = default;
        TurnContent(0);
    }

    /// <summary>Destroys what has been cleared, as long as the wheel is on.</summary>
    public void DeleteStoredColorOptions()
    {
        if (!IsOn)
            return;
        foreach (WheelElement element in m_GarbageElements)
        {
            if (!element.Exists())
                continue;
            element.SceneObject.IsActive = false;
            element.SceneObject.Destroy();
        }
        m_GarbageElements.Clear();
    }

    static void PutInMiddle(Transform thing) =>
        (thing.LocalScale, thing.LocalPosition) = (Vector3.One, new(0, 0, thing.LocalPosition.Z));

    int IndexOf(SceneObject? item)
    {
        for (int i = 0; i < m_Elements.Count && item is not null; i++)
        {
            if (m_Elements[i].Has(item))
                return i;
        }
        return -1;
    }

    /// <summary>Shows what is near the pointer, each thing in its notch. With only a few, all are always there.</summary>
    void UpdateLocalElements()
    {
        const int Half = VisibleElementCount / 2;
        if (m_Elements.Count < VisibleElementCount || DetentCount < VisibleElementCount || Signal is not { } signal)
            return;
        int detent = Wrap(-signal.Index, DetentCount), selected = Wrap(-signal.Index, m_Elements.Count);
        if (m_Layout == (detent, selected, m_Elements.Count))
            return;
        m_Layout = (detent, selected, m_Elements.Count);
        foreach (WheelElement element in m_Elements)
            element.IsInSight = false;
        for (int way = Half; way >= -Half; way--)
        {
            WheelElement element = m_Elements[Wrap(selected + way, m_Elements.Count)];
            element.IsInSight = element.SceneObject.IsActive = true;
            Place(element, DetentDisplacement * Wrap(detent + way, DetentCount), (1 - way) * RotationOffset);
        }
        foreach (WheelElement element in m_Elements)
        {
            if (!element.IsInSight)
                element.Disable();
        }
    }

    void ShowAll()
    {
        for (int i = 0; i < m_Elements.Count; i++)
        {
            m_Elements[i].SceneObject.IsActive = true;
            Place(m_Elements[i], DetentDisplacement * i, 0);
        }
    }

    /// <summary>Puts a thing at its angle on the wheel, in degrees. At the pointer, things stand as they were drawn.</summary>
    void Place(WheelElement element, float angle, float overlap)
    {
        Transform item = element.Element.Transform;
        item.LocalAngles = new(0, 0, angle + overlap - OffsetDegrees);
        if (ElementOffset == 0)
            return;
        (float sin, float cos) = MathF.SinCos(angle * Angles.ToRadians);
        item.LocalPosition = new(new Vector2(cos, sin) * (1 + ElementOffset), item.LocalPosition.Z);
    }

    void TurnContent(float degrees)
    {
        if (m_Angle == OffsetDegrees + degrees)
            return;
        m_Angle = OffsetDegrees + degrees;
        Content.LocalAngles = new(0, 0, m_Angle);
    }
}

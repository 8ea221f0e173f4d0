using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Utils;

namespace DezoCrew.Creator.Views.Controls;

// What lies in the list, and where its cells are.
partial class ScrollView
{
    /// <summary>The point of an item that comes to lie in the middle of its cell. The origin is that of the scene.</summary>
    public enum AlignmentHorizontal { Left = 0, Center = 1, Right = 2, Origin = 3 }
    public enum AlignmentVertical { Bottom = 0, Middle = 1, Top = 2, Origin = 3 }

    readonly List<Selectable> m_ScrollElements = [];
    readonly Dictionary<SceneObject, Selectable> m_Lookup = [];
    readonly List<Selectable> m_ActiveElements = [];

    /// <summary>Where the list may come to rest.</summary>
    readonly List<float> m_ScrollPositions = [];

    /// <summary>How many cells lie side by side: 1 or 2.</summary>
    [SceneData] public int NumberOfSections { get; set; } = 1;
    [SceneData] public Vector2 CellSize { get; set; }

    /// <summary>The gap after a cell.</summary>
    [SceneData] public Vector2 CellPadding { get; set; }

    /// <summary>How much farther than the place of a cell the list is pulled when it rests there, in scene units.</summary>
    [SceneData] public float TetheredOffset { get; set; }

    /// <summary>How many rows the view has room for. With an even number, the last place where the list can rest comes one row earlier.</summary>
    [SceneData] public int VisibleElements { get; set; }

    [SceneData] public AlignmentHorizontal HorizontalAlignment { get; set; } = AlignmentHorizontal.Center;
    [SceneData] public AlignmentVertical VerticalAlignment { get; set; } = AlignmentVertical.Middle;

    /// <summary>What each cell looks like; without it they are bare.</summary>
    [SceneData] public partial SceneObject? ElementContainerTemplate { get; set; }

    /// <summary>Whether nobody looks at what is grabbed in a cell.</summary>
    [SceneData] public bool DisableElementLookTargets { get; set; }

    /// <summary>How many more cells can be in sight in part, at the two ends of the window.</summary>
    public int VisibleItemBuffer => 2 * NumberOfSections;

    /// <summary>How many cells can be in sight, wholly or partly.</summary>
    public int NumberOfVisibleElements => NumberOfSections * VisibleElements + VisibleItemBuffer;

    public int ElementCount => m_ScrollElements.Count;
    public IReadOnlyList<float> ScrollPositions => m_ScrollPositions;

    [FindAnyBelow] partial MaterialSwapper? MaterialSwapper { get; }
    [FindAnyBelow] partial Masker? Masker { get; }

    float CellExtent => IsHorizontal ? CellSize.X : CellSize.Y;
    float CellStep => CellExtent + (IsHorizontal ? CellPadding.X : CellPadding.Y);

    /// <summary>Puts the item into a new cell at the end. It stays the caller's until another replaces it.</summary>
    public void Add(SceneObject item)
    {
        if (m_Lookup.ContainsKey(item))
            throw new ArgumentException($"'{item.Name}' lies in the list '{Name}' already; add a copy of it.", nameof(item));
        Bounds bounds = item.CalculateRendererBounds<MeshRenderer>();
        float scale = ScaleToFit(bounds.Size);
        Selectable element = MakeCell(item.Name);
        element.Cell.Transform.Position = GetAlignmentPoint(bounds).AsVector3();
        ElementsLayer?.Add(element.Cell.Find<Layer>()!);
        Fill(element, item, scale);
        m_ScrollElements.Add(element);
        UpdateElementPositions();
        element.IsCellOn = !ShouldScroll;
    }

    /// <summary>Puts the new item, which should be about one unit large, into the cell of another, and destroys that.</summary>
    public void Replace(SceneObject existingItem, SceneObject newItem)
    {
        if (ElementOf(existingItem) is not { } element)
            return;
        newItem.Transform.LocalScale = Vector3.One;
        element.ContainerMoveable?.Position = GetAlignmentPoint(newItem.CalculateRendererBounds<MeshRenderer>());
        m_Lookup.Remove(existingItem);
        Fill(element, newItem, Math.Min(CellSize.X, CellSize.Y));
        UpdateElementPositions();
        // Now, or it would still be asked whether it looks chosen.
        existingItem.DestroyNow();
        ShowWhetherSelected(element);
    }

    /// <summary>Gives the item back and closes the gap.</summary>
    public void Remove(SceneObject item)
    {
        if (ElementOf(item) is not { } element)
            return;
        TakeOut(item);
        if (SelectedObject == element)
            ClearSelectedObject();
        m_Lookup.Remove(item);
        m_ScrollElements.Remove(element);
        m_ActiveElements.Remove(element);
        PutAway(element.Cell);
        IsTethered = false;
        UpdateElementPositions();
        SelectedIndexDidMove();
    }

    /// <summary>Destroys all cells, with what lies in them.</summary>
    public void Clear()
    {
        foreach (Selectable element in m_ScrollElements)
        {
            if (element.Exists())
                PutAway(element.Cell);
        }
        m_Lookup.Clear();
        m_ScrollElements.Clear();
        m_ActiveElements.Clear();
        Rewind();
        ClearSelectedObject();
    }

    Selectable? ElementOf(SceneObject? item) => item is not null && m_Lookup.TryGetValue(item, out Selectable? element) ? element.OrNull() : null;

    Selectable MakeCell(string itemName)
    {
        SceneObject cell = ElementContainerTemplate?.CopyOffStage() ?? SceneObject.OffStage();
        cell.Name = $"{itemName} Container {m_ScrollElements.Count}";
        ShowToCamera(cell);
        if (cell.Find<Layer>() is null)
            cell.Add<Layer>();
        if (DisableElementLookTargets)
            cell.FindBelow<Grabbable>(includeInactive: true)?.IsEnabled = false;
        Selectable element = cell.FindBelow<Selectable>(includeInactive: true) ?? cell.Add<Selectable>();
        element.Cell = cell;
        element.ContainerMoveable = cell.Find<Moveable>() ?? cell.Add<Moveable>();
        return element;
    }

    /// <summary>Puts an item into a cell, at the given scale. The cell keeps its size, whatever lies in it.</summary>
    void Fill(Selectable element, SceneObject item, float scale)
    {
        PutOn(element.Cell, item);
        item.Transform.LocalScale = new(scale, scale, 1);
        item.Transform.LocalPosition *= new Vector3(scale, scale, 1);
        element.Element = item;
        m_Lookup.Add(item, element);
        ShowToCamera(item);
        MaterialSwapper?.SwapMaterials(item);
        Masker?.Mask(item);
    }

    /// <summary>The scale that an item of that size gets in a cell. What is larger than the cell shrinks; nothing grows.</summary>
    float ScaleToFit(Vector3 size) => size.Y > CellSize.Y ? CellSize.Y / size.Y : size.X > CellSize.X ? CellSize.X / size.X : 1;

    Vector2 GetAlignmentPoint(in Bounds bounds) => new(
        HorizontalAlignment switch
        {
            AlignmentHorizontal.Left => bounds.Min.X,
            AlignmentHorizontal.Center => bounds.Center.X,
            AlignmentHorizontal.Right => bounds.Max.X,
            _ => 0,
        },
        VerticalAlignment switch
        {
            AlignmentVertical.Bottom => bounds.Min.Y,
            AlignmentVertical.Middle => bounds.Center.Y,
            AlignmentVertical.Top => bounds.Max.Y,
            _ => 0,
        });

    void UpdateElementPositions()
    {
        float scroll = 0, side = CellSize.X / 2 + CellPadding.X;
        for (int i = 0; i < m_ScrollElements.Count; i++)
        {
            bool isFirstOfRow = i % 2 == 0 || NumberOfSections == 1, isLastOfRow = i % 2 == 1 || NumberOfSections == 1;
            if (isFirstOfRow)
                scroll += CellExtent / 2;
            Vector2 place = ScrollVector * scroll;
            if (NumberOfSections == 2 && IsHorizontal)
                place.Y = isFirstOfRow ? side : -side;
            else if (NumberOfSections == 2)
                place.X = isFirstOfRow ? -side : side;
            m_ScrollElements[i].ContainerMoveable?.LocalPosition = place;
            if (isLastOfRow)
                scroll += CellStep - CellExtent / 2;
        }
        SetTetherPositions();
    }

    void SetTetherPositions()
    {
        m_ScrollPositions.Clear();
        ElementsRange = default;
        if (m_ScrollElements.Count == 0)
            return;
        m_ScrollPositions.Add(0);
        foreach (Selectable element in m_ScrollElements)
        {
            float tether = Vector2.Dot(element.Cell.Transform.LocalPosition.AsVector2(), ScrollVector) + TetheredOffset;
            if (!m_ScrollPositions.Contains(tether))
                m_ScrollPositions.Add(tether);
        }
        if (m_ScrollPositions.Count < 2)
            return;
        float last = m_ScrollPositions[^2];
        if (VisibleElements % 2 == 0)
            last -= m_ScrollPositions[^1] - last;
        // What fits into the window has nowhere to go.
        if (last <= 0)
            return;
        ElementsRange = new(0, last);
        m_ScrollPositions.Add(last);
    }

    float GetClosestTether(float position, bool roundToHigherPosition)
    {
        if (m_ScrollPositions.Count == 0)
            return position;
        int at = m_ScrollPositions.BinarySearch(position);
        if (at >= 0)
            return m_ScrollPositions[at];
        at = ~at;
        if (at == 0 || at == m_ScrollPositions.Count)
            return m_ScrollPositions[Math.Max(at - 1, 0)];
        (float before, float after) = (m_ScrollPositions[at - 1], m_ScrollPositions[at]);
        return roundToHigherPosition || after - position <= position - before ? after : before;
    }

    int GetRowAt(float scroll) => CellStep > 0 ? Math.Clamp((int)MathF.Floor(scroll / CellStep), 0, m_ScrollElements.Count) : 0;

    /// <summary>The cell at a point of the scene: of the row that lies there, the one that is nearest.</summary>
    Selectable? GetElementAt(Vector3 scenePoint)
    {
        int first = GetRowAt(ScrollValueOf(scenePoint)) * NumberOfSections;
        Selectable? nearest = null;
        float least = float.PositiveInfinity;
        for (int i = first; i < Math.Min(first + NumberOfSections, m_ScrollElements.Count); i++)
        {
            float distance = Vector2.DistanceSquared(m_ScrollElements[i].Cell.Transform.Position.AsVector2(), scenePoint.AsVector2());
            if (distance < least)
                (nearest, least) = (m_ScrollElements[i], distance);
        }
        return nearest;
    }
}

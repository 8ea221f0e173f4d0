namespace DezoCrew.Creator.Views.Controls;

// Which of the cells is chosen, and how that is shown: by a marker that lies over it, or by the cells themselves.
partial class ScrollView
{
    int m_SelectedIndex = -1;

    [SceneData] public bool UseSelectedState { get; set; } = true;

    /// <summary>The marker that shows which cell is chosen. It lies among the cells.</summary>
    [SceneData] public partial SceneObject? SelectedStateObject { get; set; }
    [SceneData] public Vector2 SelectedStateOffset { get; set; }

    /// <summary>How many cells wide and high the marker is, if it was drawn one unit large.</summary>
    [SceneData] public Vector2 SelectedStateScaleMultiple { get; set; } = Vector2.One;

    public Vector3 SelectedStateScaleOffset => new(CellSize * SelectedStateScaleMultiple, 1);

    public Selectable? SelectedObject { get => field.OrNull(); private set; }

    public SceneObject? SelectedGameObject => SelectedObject?.Element;

    /// <summary>The index of the chosen cell, -1 for none. Setting it tells nobody.</summary>
    public int SelectedIndex
    {
        get => m_SelectedIndex;
        set
        {
            if (value >= 0 && value < m_ScrollElements.Count)
                Select(m_ScrollElements[value], fireEvent: false);
            else
                ClearSelectedObject();
        }
    }

    /// <summary>Shows an item as chosen without telling anybody.</summary>
    public void SetSelectedObject(SceneObject? selectedObject, bool isAnimated)
    {
        if (ElementOf(selectedObject) is { } element)
            Select(element, fireEvent: false);
    }

    void Select(Selectable element, bool fireEvent)
    {
        Selectable? before = SelectedObject;
        (SelectedObject, m_SelectedIndex) = (element, m_ScrollElements.IndexOf(element));
        if (UseSelectedState)
            PlaceMarker(element, isFirst: before is null);
        else
            ShowSelection();
        if (!fireEvent || element == before)
            return;
        SelectionDidChange?.Invoke(element.Element);
        AudioSet?.Play(SelectElementAudio);
    }

    void ClearSelectedObject()
    {
        (SelectedObject, m_SelectedIndex) = (null, -1);
        if (UseSelectedState)
            SelectedStateObject?.IsActive = false;
        ShowSelection();
    }

    /// <summary>Finds the index of the chosen cell again, and marks that: a cell before it may have gone.</summary>
    void SelectedIndexDidMove()
    {
        if (SelectedObject is { } selected)
            Select(selected, fireEvent: false);
    }

    void PlaceMarker(Selectable element, bool isFirst)
    {
        if (SelectedStateObject is not { } marker)
            return;
        if (isFirst)
            marker.Transform.LocalScale = SelectedStateScaleOffset;
        Vector2 place = element.Cell.Transform.LocalPosition.AsVector2() + SelectedStateOffset;
        marker.Transform.LocalPosition = new(place, marker.Transform.LocalPosition.Z);
        marker.IsActive = true;
    }

    void ShowSelection()
    {
        foreach (Selectable element in m_ScrollElements)
            ShowWhetherSelected(element);
    }

    void ShowWhetherSelected(Selectable element)
    {
        if (element.MeshToggle is { IsToggleable: true } toggle && toggle.IsSelected != (element == SelectedObject))
            toggle.Toggle();
    }
}

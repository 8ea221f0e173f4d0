namespace Stagehand.UI;

[SceneData]
public readonly partial record struct DropDownOption(string Text, Texture? Picture = null);

/// <summary>
/// Shows one of several options, and all of them in a list that opens with a click. The list covers everything else and
/// closes with a choice or a touch beside it.
/// </summary>
public sealed partial class DropDown : Control, IPointerClick
{
    // In front of whatever a page has in layers of its own.
    const int ListOrder = 30000;
    const float Gap = 6;
    readonly List<DropDownOption> m_Options = [];
    SceneObject? m_List, m_Shield;
    int m_Value, m_PlacedAt;

    /// <summary>Shows the chosen option.</summary>
    [SceneData] public Label? Caption { get => field.OrNull(); set; }
    [SceneData] public Image? CaptionPicture { get => field.OrNull(); set; }

    /// <summary>The list of which a copy opens: an object below this one, switched off, that has a scroll view.</summary>
    [SceneData] public SceneObject? ListTemplate { get => field.OrNull(); set; }

    /// <summary>One option: an object in the content of the list with a toggle, and with a label and an image where they are wanted.</summary>
    [SceneData] public Toggle? ItemTemplate { get => field.OrNull(); set; }

    /// <summary>The list becomes no higher than this; more options can be scrolled to.</summary>
    [SceneData] public float MaxListHeight { get; set; } = 320;

    /// <summary>Told when another option has been chosen. Setting it to null takes every listener away.</summary>
    public Action<int>? ValueChanged { get; set; }

    public bool IsOpen => m_List.Exists();

    public IReadOnlyList<DropDownOption> Options => m_Options;

    [SceneData]
    List<DropDownOption> StoredOptions
    {
        get => m_Options;
        set => SetOptions(value ?? []);
    }

    /// <summary>The number of the chosen option. It can be set to one that doesn't exist yet.</summary>
    [SceneData]
    public int Value
    {
        get => m_Value;
        set
        {
            bool isNew = value != m_Value;
            m_Value = value;
            ShowCaption();
            if (isNew)
                ValueChanged?.Invoke(value);
        }
    }

    public void SetOptions(IEnumerable<DropDownOption> options)
    {
        DropDownOption[] taken = [.. options];
        m_Options.Clear();
        m_Options.AddRange(taken);
        ShowCaption();
    }

    public void PointerClick(PointerEvent pointer)
    {
        if (CanBeUsed)
            Open();
    }

    public void Open()
    {
        if (IsOpen || !CanBeUsed || ListTemplate is not { } template || ItemTemplate is null || FindAbove<Canvas>() is not { } canvas)
            return;
        SceneObject root = canvas.Root.SceneObject;
        m_Shield = new("Shield", root) { Layer = SceneObject.Layer };
        m_Shield.Transform.Stretch();
        m_Shield.Add<TouchShield>();
        Button beside = m_Shield.Add<Button>();
        (beside.Clicked, beside.TakesFocus) = (Close, false);
        PutInFront(m_Shield, ListOrder);

        m_List = template.Copy(root);
        m_List.IsActive = true;
        PutInFront(m_List, ListOrder + 1);
        FillList(m_List);
        FitList(m_List.Transform);
        // Whoever opened it with a key goes on with the keys.
        if (IsFocused)
            m_List.FindAllBelow<Toggle>().FirstOrDefault(static item => item.Value)?.Select();
    }

    public void Close()
    {
        bool hadKeys = m_List.OrNull() is { } list && EventSystem.Current?.Focused is { } focused && focused.Transform.IsPartOf(list.Transform);
        Remove(ref m_List);
        Remove(ref m_Shield);
        if (hadKeys)
            Select();
    }

    protected override void Update()
    {
        if (IsOpen && Input.Take(KeyCode.Escape))
            Close();
    }

    protected override void Enabled()
    {
        base.Enabled();
        ShowCaption();
    }

    /// <summary>The list keeps to the control, which springs back from the finger and goes elsewhere when the device is turned.</summary>
    protected override void LateUpdate()
    {
        if (m_List.OrNull() is { } list && m_PlacedAt != Transform.Version)
            PlaceList(list.Transform);
    }

    protected override void Disabled()
    {
        base.Disabled();
        Close();
    }

    static void Remove(ref SceneObject? part)
    {
        if (part.OrNull() is { } shown)
        {
            shown.IsActive = false;
            shown.Destroy();
        }
        part = null;
    }

    static void PutInFront(SceneObject part, int order)
    {
        Canvas canvas = part.Add<Canvas>();
        (canvas.HasOwnOrder, canvas.Order) = (true, order);
    }

    void FillList(SceneObject list)
    {
        // The copy has brought a template of its own along.
        Toggle? template = FindCounterpart(list, ItemTemplate!);
        if (template is null)
        {
            Log.Error($"The item template of drop-down '{Name}' isn't in its list template, so it has nothing to show.", this);
            return;
        }
        for (int i = 0; i < m_Options.Count; i++)
        {
            int option = i;
            Toggle item = template.Copy(template.SceneObject.Parent);
            item.SceneObject.IsActive = true;
            item.Value = i == m_Value;
            item.ValueChanged = _ => Choose(option);
            Show(m_Options[i], item.FindBelow<Label>(includeInactive: true), null);
        }
        template.SceneObject.IsActive = false;
    }

    Toggle? FindCounterpart(SceneObject list, Toggle original)
    {
        int index = Array.IndexOf(ListTemplate!.FindAllBelow<Toggle>(includeInactive: true), original);
        return index < 0 ? null : list.FindAllBelow<Toggle>(includeInactive: true)[index];
    }

    void Choose(int option)
    {
        Close();
        Value = option;
    }

    /// <summary>Makes the list as high as its options, as far as it may be, and scrolls to the chosen one.</summary>
    void FitList(Transform list)
    {
        float height = MaxListHeight;
        Layout.Rebuild(list);
        ScrollView? view = list.FindBelow<ScrollView>();
        if (view is { Content: { } content, Window: { } window })
            height = Math.Min(height, content.Size.Y + list.Size.Y - window.Size.Y);
        list.Size = list.Size with { Y = height };
        PlaceList(list);
        if (view is not null && m_Options.Count > 1)
            view.NormalizedPosition = new(0, 1 - Math.Clamp((float)m_Value / (m_Options.Count - 1), 0, 1));
    }

    /// <summary>Puts the list below the control, or above it if it doesn't fit there and has more room above.</summary>
    void PlaceList(Transform list)
    {
        m_PlacedAt = Transform.Version;
        Transform canvas = list.Parent!;
        float height = list.Size.Y;
        Rect room = canvas.Rect;
        Vector3 lower = canvas.ToLocalPoint(Transform.ToScenePoint(new(Transform.Rect.Min, 0))), upper = canvas.ToLocalPoint(Transform.ToScenePoint(new(Transform.Rect.Max, 0)));
        bool opensUp = lower.Y - room.Y < height + Gap && room.Max.Y - upper.Y > lower.Y - room.Y;
        list.AnchorMin = list.AnchorMax = default;
        list.Pivot = new(0, opensUp ? 0 : 1);
        list.AnchoredPosition = new Vector2(lower.X, opensUp ? upper.Y + Gap : lower.Y - Gap) - room.Min;
        list.SizeDelta = new(upper.X - lower.X, height);
    }

    void ShowCaption()
    {
        DropDownOption shown = m_Value >= 0 && m_Value < m_Options.Count ? m_Options[m_Value] : new("");
        Show(shown, Caption, CaptionPicture);
    }

    static void Show(in DropDownOption option, Label? label, Image? picture)
    {
        if (label is not null)
            label.Text = option.Text;
        if (picture is null)
            return;
        picture.Texture = option.Picture;
        picture.IsEnabled = option.Picture is not null;
    }
}

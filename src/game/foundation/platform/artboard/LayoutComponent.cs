namespace DezoLayout;

/// <summary>Puts its object where it belongs on the screen, at the moments that the author chose or when it is asked to.</summary>
public abstract partial class LayoutComponent : Component
{
    [SceneData] public bool ApplyOnWake { get; set; }
    [SceneData] public bool ApplyOnStart { get; set; }

    /// <summary>Whether the object follows every change of the screen.</summary>
    [SceneData] public bool ApplyEveryFrame { get; set; }

    [SceneData] public bool ShowOptionsInEditor { get; set; }

    public virtual void Apply() { }

    protected override void Reset()
    {
        ApplyOnWake = true;
        ApplyOnStart = false;
        ApplyEveryFrame = false;
        ShowOptionsInEditor = false;
    }

    protected override void Wake()
    {
        if (IsEnabled && ApplyOnWake)
            Apply();
    }

    protected override void Start()
    {
        if (ApplyOnStart)
            Apply();
    }

    protected override void Update()
    {
        if (ApplyEveryFrame)
            Apply();
    }
}

namespace DezoPlayset.Rigs;

/// <summary>Turns its object as the dock is turned.</summary>
public sealed partial class AlignWithDock : Component
{
    [SceneData]
    public PartDock? Dock
    {
        get => field.OrNull();
        set
        {
            Dock?.OnDidUpdate -= OnDidUpdate;
            field = value;
            if (IsOn)
                Enabled();
        }
    }

    protected override void Enabled()
    {
        Dock?.OnDidUpdate -= OnDidUpdate;
        Dock?.OnDidUpdate += OnDidUpdate;
    }

    protected override void Disabled() => Dock?.OnDidUpdate -= OnDidUpdate;

    void OnDidUpdate(IDock dock) => Transform.Rotation = dock.Transform.Rotation;
}

namespace DezoPlayset.Spots;

/// <summary>Takes a step in every frame of the scene, while it is on.</summary>
public abstract class SpotDriver : Component, ISpotDriver
{
    public int DriverPriority => 0;

    public abstract void UpdateDriver();

    protected override void Enabled() => SpotManager.Instance?.AddDriver(this);
    protected override void Disabled() => SpotManager.Instance?.RemoveDriver(this);
}

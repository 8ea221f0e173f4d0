using DezoPlayset.Rigs;

namespace DezoPlayset.Flooring;

/// <summary>Lies below its piece, on whatever floor is there: the higher the piece, the smaller the shadow.</summary>
public sealed partial class FloorShadow : Component, IPartDriver
{
    Cached<RigDriver> m_Rig;
    Cached<Floorable> m_Floorable;

    /// <summary>What the piece could fall on.</summary>
    [SceneData] public IFloor? Floor { get; set; }

    /// <summary>From this height on, there is no shadow.</summary>
    [SceneData] public float Reach { get; set; }

    public int DriverPriority => 0;

    Floorable? Floorable => m_Floorable.Get(this, static shadow => shadow.FindAbove<Floorable>());

    public void UpdateDriver()
    {
        if (Floorable?.FootAnchor is not { } foot)
            return;
        Vector2 place = foot.Position;
        float size = 1;
        if (Floorable.CurrentFloor is null)
        {
            FloorPoint below = Floor.OrNull()?.GetFloorBetween(place, place - new Vector2(0, Reach)) ?? default;
            size = below.Floor is null ? 0 : 1 - (place.Y - below.Position.Y) / Reach;
            place = below.Floor is null ? place : below.Position;
        }
        Transform.Position = new(place, Transform.Position.Z);
        Transform.LocalScale = new(size, size, 1);
    }

    protected override void Enabled() => m_Rig.Get(this, static shadow => shadow.FindAbove<RigDriver>())?.Add(this);
    protected override void Disabled() => m_Rig.Get(this, static shadow => shadow.FindAbove<RigDriver>())?.Remove(this);
}

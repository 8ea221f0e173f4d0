using DezoPlayset.Audio;

namespace DezoPlayset.Flooring;

/// <summary>Catches what falls onto its floor. Landing and leaving can be heard.</summary>
public sealed partial class Floorer : Component
{
    readonly HashSet<IFloorable> m_FlooredItems = [];

    [SceneData] public partial SceneObject? AttachAudio { get; set; }
    [SceneData] public partial SceneObject? DetachAudio { get; set; }
    [SceneData] public partial IFloor? Floor { get; set; }

    /// <summary>What it has caught on its floor and not yet heard leaving.</summary>
    public IReadOnlySet<IFloorable> FlooredItems => m_FlooredItems;

    /// <summary>Returns the floor for an item, which is the same for all.</summary>
    public IFloor? GetFloor(object? item) => Floor;

    public void ApplyFloorer(IFloorable? item)
    {
        if (FloorableUtil.GetFloorable(item) is not { CurrentFloor: null } floorable)
            return;
        floorable.ApplyFloor(GetFloor(item));
        if (floorable.CurrentFloor is not null)
        {
            m_FlooredItems.Add(item!);
            AudioUtil.PlayAudio(AttachAudio);
        }
        else if (m_FlooredItems.Remove(item!))
        {
            AudioUtil.PlayAudio(DetachAudio);
        }
    }
}

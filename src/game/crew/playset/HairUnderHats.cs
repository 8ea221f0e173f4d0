using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;

namespace DezoCrew.Playset;

/// <summary>
/// Has all that is below a hat give way to it: hair, a knot, a small cap. In a playset anything can be a hat, and hats are lent: there,
/// whatever a friend has on its head presses its hair down, until the head is bare again. A bare head that sleeps gets a nightcap.
/// </summary>
public sealed partial class HairUnderHats : Component, ICrewPlaysetPieceInitializer, IRigBehaviour
{
    bool m_IsAsleep;

    /// <summary>Hair that isn't seen below a hat.</summary>
    [SceneData] public partial CrewSlot? High { get; set; }

    /// <summary>Hair that is seen only below a hat.</summary>
    [SceneData] public partial CrewSlot? Low { get; set; }

    /// <summary>Hair behind the head.</summary>
    [SceneData] public partial CrewSlot? Back { get; set; }

    /// <summary>Hair that lies on the head.</summary>
    [SceneData] public partial CrewSlot? Front { get; set; }

    /// <summary>The slot for head coverings. Whoever wears one is never bareheaded.</summary>
    [SceneData] public partial CrewSlot? Covering { get; set; }

    /// <summary>The slot for the friend's own hat. It is empty as soon as that is a piece.</summary>
    [SceneData] public partial CrewSlot? Hat { get; set; }

    [SceneData] public partial SceneObject? Nightcap { get; set; }

    [FindAbove] partial Piece? Piece { get; }

    Socket? Head => Piece?.Socket;

    public void OnPlaysetPieceInitialize(Piece piece) => Refresh();

    /// <summary>Puts a nightcap on a bare head, since the friend falls asleep.</summary>
    public void Activate() => Refresh(isAsleep: true);
    public void Deactivate() => Refresh(isAsleep: false);
    public void UpdateBehaviour() { }

    protected override void Enabled() => Refresh();

    [ListensTo(nameof(Head))]
    void OnDidAttach(Socket socket, ISocketable piece) => Refresh();

    [ListensTo(nameof(Head))]
    void OnDidDetach(Socket socket, ISocketable piece) => Refresh();

    // Another hat, hair or covering, also while the friend is being dressed.
    [ListensTo(nameof(Hat), nameof(CrewSlot.PartEnabledInSlot)), ListensTo(nameof(Hat), nameof(CrewSlot.PartDisabledInSlot))]
    [ListensTo(nameof(High), nameof(CrewSlot.PartEnabledInSlot)), ListensTo(nameof(Low), nameof(CrewSlot.PartEnabledInSlot))]
    [ListensTo(nameof(Back), nameof(CrewSlot.PartEnabledInSlot)), ListensTo(nameof(Front), nameof(CrewSlot.PartEnabledInSlot))]
    [ListensTo(nameof(Covering), nameof(CrewSlot.PartEnabledInSlot)), ListensTo(nameof(Covering), nameof(CrewSlot.PartDisabledInSlot))]
    void OnPartDidChange(CrewPart part, CrewSlot slot) => Refresh();

    void Refresh(bool isAsleep)
    {
        m_IsAsleep = isAsleep;
        Refresh();
    }

    void Refresh()
    {
        CrewPart? high = High?.ChildPart, covering = PartOn(Covering);
        bool hasHat = Head is { IsEmpty: false } || PartOn(Hat) is not null, hasNightcap = m_IsAsleep && !hasHat && covering is null;
        Nightcap?.IsActive = hasNightcap;
        high?.SceneObject.IsActive = !hasHat && !hasNightcap;
        Low?.ChildPart?.SceneObject.IsActive = hasHat || hasNightcap;
        high?.Find<HairBelowCap>()?.Flattened?.IsActive = covering?.Find<SmallCap>() is null;
        covering?.Find<HiddenByHat>()?.Look?.IsActive = !hasHat;
        foreach (CrewSlot? slot in (ReadOnlySpan<CrewSlot?>)[Back, Front, Covering])
            slot?.ChildPart?.Find<PressedByHat>()?.Press(hasHat || hasNightcap);
    }

    /// <summary>The part that is worn in a slot. One that has only been laid aside is on nobody's head, and doesn't count.</summary>
    static CrewPart? PartOn(CrewSlot? slot) => slot?.ChildPart is { SceneObject.IsActive: true } part ? part : null;
}

/// <summary>Marks what isn't seen of a head covering below a hat.</summary>
public sealed partial class HiddenByHat : Component
{
    [SceneData] public partial SceneObject? Look { get; set; }
}

/// <summary>Makes thick hair or a thick head covering lie closer to the head below a hat, or it would look out above the brim.</summary>
public sealed partial class PressedByHat : Component
{
    [SceneData] public partial Transform? Look { get; set; }

    /// <summary>How wide and how high it still is below a hat, as parts of how it is drawn.</summary>
    [SceneData] public Vector2 Size { get; set; }

    /// <summary>The height of its lower edge, which stays where it is.</summary>
    [SceneData] public float Bottom { get; set; }

    public void Press(bool isPressed)
    {
        Vector2 size = isPressed ? Size : Vector2.One;
        Look?.LocalScale = new(size, 1);
        Look?.LocalPosition = new(0, Bottom * (1 - size.Y), 0);
    }
}

using System.Collections;
using DezoCore.Depth;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pooping;

/// <summary>
/// Lets whoever eats in its socket leave something behind a little later. What it is depends on the food; after food that its map
/// doesn't know, it is the default, and only every few meals.
/// </summary>
public sealed partial class PoopDriver : Component
{
    readonly HashSet<IPiece> m_Poops = [];
    readonly List<IPiece> m_Steps = [];
    readonly Dictionary<IPiece, int> m_PooperEatCounts = [];

    [SceneData] public partial SceneObject? Audio { get; set; }

    /// <summary>The place in which characters leave something behind. What has landed lies there, too.</summary>
    [SceneData] public partial Socket? Socket { get; set; }

    /// <summary>Whether those who eat elsewhere leave something behind, too: on a seat, on somebody's head, in a hand.</summary>
    [SceneData] public bool IsEverywhere { get; set; }
    [SceneData] public partial Dropper? Dropper { get; set; }
    [SceneData] public partial Floorer? Floorer { get; set; }

    /// <summary>The characters that leave something behind.</summary>
    [SceneData] public partial PieceSKUList? PoopingPieceList { get; set; }
    [SceneData] public string? PoopSKU { get; set; }

    /// <summary>How many meals it takes until a character leaves the default.</summary>
    [SceneData] public int Rarity { get; set; } = 1;

    /// <summary>How long after a meal something is left behind, in seconds.</summary>
    [SceneData] public float Delay { get; set; }

    /// <summary>The speed with which things fly off when they are left behind, in scene units a step.</summary>
    [SceneData] public float Force { get; set; }

    /// <summary>The smallest angle at which things fly off, to either side, in degrees from straight down.</summary>
    [SceneData] public float MinAngle { get; set; }
    [SceneData] public float MaxAngle { get; set; }

    [Find] public partial MapPieceSpawner? Spawner { get; }

    /// <summary>The character to which the driver belongs. A driver that belongs to a place serves everybody there.</summary>
    [FindAbove] partial IPiece? Owner { get; }

    /// <summary>The pieces that were left behind and haven't landed yet.</summary>
    public IReadOnlySet<IPiece> Poops => m_Poops;

    /// <summary>The meals of each character since it last left something.</summary>
    public IReadOnlyDictionary<IPiece, int> PooperEatCounts => m_PooperEatCounts;

    public void OnDidEat(IEater mouth, IEdible edible)
    {
        if ((mouth as Component)?.FindAbove<IPiece>() is not { } pooper || !IsPoopingPiece(pooper))
            return;
        // Whoever stands on its head has a driver of his own.
        if (Owner is { } owner && owner != pooper)
            return;
        IncrementEatCount(pooper);
        if (!IsInsidePoopingSocket(pooper))
            return;
        IPiece? poop = Spawner?.Spawn(edible as IPiece) ?? (CheckEatCount(pooper) ? PieceManager.Instance?.GetPiece(PoopSKU) : null);
        if (poop is not null)
            StartRoutine(AddPoopAfterDelay(poop, pooper, Delay));
    }

    public bool IsPoopingPiece(IPiece piece) => PoopingPieceList?.Contains(piece.SKU) ?? false;

    /// <summary>Whether a character is where it leaves something behind, also on a stack that stands there.</summary>
    public bool IsInsidePoopingSocket(IPiece piece) =>
        SocketableUtil.GetSocketable(piece)?.Root.Socket is { } place && (IsEverywhere || place == Socket);

    public void IncrementEatCount(IPiece pooper) => m_PooperEatCounts[pooper] = m_PooperEatCounts.GetValueOrDefault(pooper) + 1;
    public bool CheckEatCount(IPiece pooper) => m_PooperEatCounts.GetValueOrDefault(pooper) >= Rarity;
    public void ClearEatCount(IPiece pooper) => m_PooperEatCounts[pooper] = 0;

    public IEnumerator AddPoopAfterDelay(IPiece poop, IPiece pooper, float delay)
    {
        bool isAdded = false;
        try
        {
            float start = Clock.FixedNow;
            while (Clock.FixedNow - start < delay)
                yield return null;
            if (IsInsidePoopingSocket(pooper))
            {
                isAdded = true;
                ClearEatCount(pooper);
                AddPoop(poop, pooper);
            }
        }
        finally
        {
            // Also when the wait is cut short, or it would be lost to the playset.
            if (!isAdded)
                PieceManager.Instance?.StashPiece(poop);
        }
    }

    public void AddPoop(IPiece poop, IPiece pooper)
    {
        if (MoveableUtil.GetMoveable(poop) is not { } moveable)
            return;
        // Behind the whole stack to which the character belongs.
        if (Socket?.Layer is { } home && SocketableUtil.GetSocketable(poop)?.Layer is { } layer && SocketableUtil.GetSocketable(pooper)?.Root.Layer is { } before)
            home.Insert(home.IndexOf(before), layer);
        moveable.Position = AlignableUtil.GetAnchor<ButtAnchor>(pooper)?.Position ?? MoveableUtil.GetMoveable(pooper)?.Position ?? moveable.Position;
        moveable.Velocity = RandomPoopVelocity();
        m_Poops.Add(poop);
        AudioUtil.PlayAudio(Audio);
    }

    public Vector2 RandomPoopVelocity()
    {
        float angle = Chance.Range(MinAngle, MaxAngle) * (Chance.Happens(0.5f) ? 1 : -1) * Angles.ToRadians;
        return Force * new Vector2(MathF.Sin(angle), -MathF.Cos(angle));
    }

    public void UpdatePoops()
    {
        if (m_Poops.Count == 0)
            return;
        m_Steps.Clear();
        m_Steps.AddRange(m_Poops);
        foreach (IPiece poop in m_Steps)
            UpdatePoop(poop);
    }

    public void UpdatePoop(IPiece poop)
    {
        if (!poop.Exists())
        {
            m_Poops.Remove(poop);
            return;
        }
        Dropper?.ApplyDropper(poop);
        Floorer?.ApplyFloorer(poop);
        if (FloorableUtil.IsFloored(poop))
        {
            Land(poop);
        }
        else if (Floorer?.GetFloor(poop)?.GetFloorAt(MoveableUtil.GetMoveable(poop)?.Position.X ?? 0).Floor is null)
        {
            // Past the end of its floor it would fall for ever. From the air it comes back.
            m_Poops.Remove(poop);
            DetacherUtil.Attach(poop);
        }
    }

    protected override void Update() => UpdatePoops();

    /// <summary>Gives what still flies to a socket: it would hang in the air, where no finger could take it.</summary>
    protected override void Disabled()
    {
        foreach (IPiece poop in m_Poops)
        {
            // Unless the whole playset leaves.
            if (MoveableUtil.GetMoveable(poop) is { SceneObject.IsMarkedForRemovalInTree: false })
                DetacherUtil.Attach(poop);
        }
        m_Poops.Clear();
    }

    void Land(IPiece poop)
    {
        m_Poops.Remove(poop);
        if (Socket is not { } socket)
            return;
        Layer? layer = SocketableUtil.GetSocketable(poop)?.Layer;
        int index = layer is null ? 0 : socket.Layer?.IndexOf(layer) ?? 0;
        socket.Attach(poop);
        if (layer is not null && socket.Contains(poop))
            socket.Layer?.Insert(index, layer);
    }
}

/// <summary>Tells the <see cref="PoopDriver"/> below it of each meal.</summary>
public sealed partial class PoopingEatObserver : Component, IEatObserver
{
    [FindBelow] public partial PoopDriver? PoopDriver { get; }

    public void OnDidEat(IEater eater, IEdible edible) => PoopDriver?.OnDidEat(eater, edible);
}

using DezoCore.Depth;
using DezoCrew.Identifiers;
using DezoCrew.Utils;
using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace DezoCrew.Rigs;

/// <summary>
/// A place on a part for one more part. What it holds lies on the slot's layer, which decides what it covers, and follows the
/// slot's dock, which decides how it moves.
/// </summary>
public sealed partial class CrewSlot : Component, IIdentifiable
{
    Layer? m_Layer;
    CrewPart? m_ParentPart;

    // Where the slot is and which way is up, seen from the dock while nothing had moved yet.
    [SceneData] Vector2? m_PlaceOnDock;
    [SceneData] Quaternion m_TurnOnDock = Quaternion.Identity;

    /// <summary>Raised when a part in the slot wakes and when it comes on, so twice for one that wakes.</summary>
    public event Action<CrewPart, CrewSlot>? PartEnabledInSlot;

    /// <summary>A part in the slot has gone off, or is about to be gone.</summary>
    public event Action<CrewPart, CrewSlot>? PartDisabledInSlot;

    [SceneData] public partial SlotIdentifierInfo? SlotIdentifierInfo { get; set; }

    /// <summary>What the parts in the slot move with. Anchors accept none but a <see cref="MoveableDock"/>.</summary>
    [SceneData] public partial IDock? Dock { get; set; }

    /// <summary>Tells by its class which anchor of a part marks the point that is put on the slot. Without one, that is the part's origin.</summary>
    [SceneData] public partial AlignableAnchor? AlignableAnchor { get; set; }

    public string? Identifier => SlotIdentifierInfo?.Identifier;

    /// <summary>What the slot holds. A part that has been taken off isn't held any more, even in the frame in which it goes.</summary>
    public CrewPart? ChildPart => this.GetComponentInChildrenUntilAnother<CrewPart, CrewSlot>(includeInactive: true);

    public Layer? Layer => m_Layer = m_Layer.OrNull() ?? Find<Layer>();

    /// <summary>The part that the slot belongs to. It is found only while the part is active.</summary>
    public CrewPart? ParentPart => m_ParentPart = m_ParentPart.OrNull() ?? FindActiveAbove<CrewPart>();

    MoveableDock? MoveableDock => Dock as MoveableDock;

    Quaternion Upright => (FindAbove<CrewPart>()?.Transform ?? Transform).Rotation;

    public void AddPart(CrewPart? part)
    {
        if (!part.Exists())
            return;
        AlignPart(part);
        if (part.Layer is { } layer)
            Layer?.Add(layer);
        AnchorToDock(part);
    }

    /// <summary>Takes a part out of the slot. It stays where it is, at the root of the scene.</summary>
    public void RemovePart(CrewPart? part)
    {
        if (part.OrNull()?.Layer is not { } layer || Layer is not { } own || layer.Parent != own)
            return;
        own.Remove(layer);
        DetachFromDock(part!);
    }

    public void SetPart(CrewPart? part)
    {
        DestroyAllParts();
        AddPart(part);
    }

    public void DestroyAllParts()
    {
        foreach (CrewPart part in FindAllBelow<CrewPart>(includeInactive: true))
            part.Discard();
    }

    /// <summary>
    /// Puts the part's point on the slot, upright and as large as the character is shown. On a character that moves, that is how
    /// the part would be by now if it had been there from the beginning: a hat put on a nodding head nods, and then sits straight.
    /// </summary>
    public void AlignPart(CrewPart? part)
    {
        if (!part.Exists() || part.Layer?.Transform is not { } place)
            return;
        (Vector2 target, Quaternion turn) = (Transform.Position.AsVector2(), Upright);
        if (m_PlaceOnDock is { } seen && MoveableDock is { } dock)
            (target, turn) = (dock.TransformPoint(seen), dock.Rotation * m_TurnOnDock);
        place.Rotation = turn;
        place.LocalScale = place.Parent is null ? FindAbove<CrewCharacter>()?.Transform.Scale ?? Vector3.One : Vector3.One;
        place.Position += (target - GetAlignmentPoint(part)).AsVector3();
    }

    public Vector2 GetAlignmentPoint(CrewPart part)
    {
        if (AlignableAnchor is { } kind)
        {
            foreach (AlignableAnchor anchor in part.FindAllBelow<AlignableAnchor>(includeInactive: true))
            {
                if (kind.GetType().IsInstanceOfType(anchor) && IsActiveIn(part, anchor))
                    return anchor.Position;
            }
        }
        return (part.Layer?.Transform ?? part.Transform).Position.AsVector2();
    }

    public void AnchorToDock(CrewPart part)
    {
        foreach (MoveableAnchor? anchor in part.MoveableAnchors)
            anchor.OrNull()?.Dock = MoveableDock;
    }

    public void DetachFromDock(CrewPart part)
    {
        foreach (MoveableAnchor? anchor in part.MoveableAnchors)
        {
            if (anchor.Exists() && anchor.Dock == MoveableDock)
                anchor.Dock = null;
        }
    }

    /// <summary>
    /// Puts a part that comes on where it would be by now if it had never been off. It hasn't followed the dock meanwhile, and its anchors
    /// tie it wherever it is: hair that a hat had hidden would stay crooked.
    /// </summary>
    internal void CatchUp(CrewPart part)
    {
        if (part.MoveableAnchors.Count == 0)
            return;
        AlignPart(part);
        foreach (MoveableAnchor? anchor in part.MoveableAnchors)
            anchor.OrNull()?.ResetAnchor();
    }

    /// <summary>Moves the slot to its dock, for authors, who place docks by their drawings.</summary>
    public void AlignWithDock()
    {
        if (Dock?.Transform.Position is { } place)
            Transform.Position = place with { Z = Transform.Position.Z };
    }

    public void OnPartEnable(CrewPart part) => PartEnabledInSlot?.Invoke(part, this);
    public void OnPartDisable(CrewPart part) => PartDisabledInSlot?.Invoke(part, this);

    /// <summary>Notes where the slot is on its dock, unless it knows already. Nothing may have moved yet.</summary>
    internal void NotePlace()
    {
        if (m_PlaceOnDock is null && MoveableDock is { } dock)
            (m_PlaceOnDock, m_TurnOnDock) = (dock.InverseTransformPoint(Transform.Position.AsVector2()), Quaternion.Inverse(dock.Rotation) * Upright);
    }

    /// <summary>Whether something below a part is active there. The part itself may be asleep: it is while it is put in.</summary>
    static bool IsActiveIn(CrewPart part, Component below)
    {
        for (SceneObject? at = below.SceneObject; at is not null && at != part.SceneObject; at = at.Parent)
        {
            if (!at.IsActive)
                return false;
        }
        return true;
    }
}

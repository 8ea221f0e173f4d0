using DezoCore.Depth;
using DezoCrew.Identifiers;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Walking;

namespace DezoCrew.Playset;

/// <summary>
/// A piece that doesn't look like anything yet: one part of a friend goes into it. The part knows who it is, and the piece what
/// can be done with it in its playset, and how large it is there.
/// </summary>
public sealed partial class CrewPieceFrame : Component
{
    /// <summary>The identifier of the part that the piece is made for.</summary>
    [SceneData] public string PartIdentifier { get; set; } = "";

    /// <summary>Where the origin of the part goes.</summary>
    [SceneData] public partial Layer? Look { get; set; }

    /// <summary>What stands on the piece follows whatever this slot of the part does. Without one it stays where it is.</summary>
    [SceneData] public partial SlotIdentifierInfo? TopSlot { get; set; }
    [SceneData] public partial PartAnchor? Top { get; set; }

    /// <summary>Takes the part out of a friend, who sleeps, and into the piece.</summary>
    public void Hold(CrewPart part)
    {
        part.ParentSlot?.DetachFromDock(part);
        if (Look is not { } look || part.Layer is not { } layer)
            return;
        // Found before the part is there, which may bring others along.
        ILookTarget? self = FindBelow<ILookTarget>(includeInactive: true);
        look.Add(layer);
        Transform place = layer.Transform;
        place.LocalPosition = new(0, 0, place.LocalPosition.Z);
        place.LocalRotation = Quaternion.Identity;
        place.LocalScale = Vector3.One;
        // The piece has feet, and moves all that it holds.
        foreach (AlignableAnchor anchor in part.FindAllBelow<AlignableAnchor>(includeInactive: true))
            anchor.DestroyNow();
        part.Find<RigDriver>()?.DestroyNow();
        part.Find<Moveable>()?.DestroyNow();
        Walk(part, FindBelow<GroundSpeed>(includeInactive: true)?.Find<Moveable>());
        foreach (VoiceBehaviour voice in part.FindAllBelow<VoiceBehaviour>(includeInactive: true))
            voice.ProximityAudio.Moveable = Find<Moveable>();
        TieTop(part);
        foreach (LookTargetFocuser watch in part.FindAllBelow<LookTargetFocuser>(includeInactive: true))
            watch.ExcludeTarget = self;
    }

    /// <summary>Has the part walk as fast as the piece covers ground.</summary>
    static void Walk(CrewPart part, Moveable? speed)
    {
        foreach (MotionBasedCycleDriver steps in part.FindAllBelow<MotionBasedCycleDriver>(includeInactive: true))
            steps.MotionSource = speed;
        foreach (MotionBasedBlendDriver begin in part.FindAllBelow<MotionBasedBlendDriver>(includeInactive: true))
            begin.MotionSource = speed;
    }

    void TieTop(CrewPart part)
    {
        if (Top is not { } top || TopSlot?.Identifier is not { } name || !part.SlotLookup.TryGetValue(name, out CrewSlot? slot))
            return;
        top.Transform.Position = slot.Transform.Position with { Z = top.Transform.Position.Z };
        top.Dock = slot.Dock;
        top.Find<RiggedSocket>()?.Rotatable = slot.Dock?.Transform.Find<Rotatable>();
        foreach (LookBehaviour look in part.FindAllBelow<LookBehaviour>(includeInactive: true))
            look.HeadSocket = top.Find<Socket>();
    }
}

/// <summary>
/// Makes pieces of a friend's parts, in the order in which they hold each other. It lies on the root of every friend who is assembled for a
/// playset.
/// </summary>
public sealed partial class CrewPieceMaker : Component, ICrewCharacterFactoryPostProcessor
{
    /// <summary>The frames that the pieces are copied from. They sleep somewhere in the playset.</summary>
    [SceneData] public List<CrewPieceFrame?> Frames { get; internal set; } = [];

    /// <summary>Makes the pieces. It comes first, so all others find the parts where they will stay.</summary>
    public void OnAssemblyWillComplete(CrewCharacter character)
    {
        foreach (CrewPart part in character.FindAllBelow<CrewPart>(includeInactive: true))
        {
            if (part.SceneObject.IsMarkedForRemovalInTree || Frames.Find(frame => frame.OrNull()?.PartIdentifier == part.Identifier) is not { } template)
                continue;
            CrewPieceFrame frame = template.CopyOffStage();
            frame.Transform.SetParent(character.Transform, keepScenePosition: false);
            frame.Hold(part);
        }
    }
}

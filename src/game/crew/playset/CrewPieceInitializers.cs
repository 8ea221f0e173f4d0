using DezoCore.Depth;
using DezoCrew.Rigs;
using DezoCrew.Utils;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Utils.Renderer;
using DezoTouch;

namespace DezoCrew.Playset;

/// <summary>Makes a part that knew nothing of playsets at home in one.</summary>
public interface ICrewPlaysetPieceInitializer
{
    void OnPlaysetPieceInitialize(Piece piece);
}

/// <summary>Finds what belongs to a piece, and not to one that it carries; also where it is switched off.</summary>
static class OwnedByPiece
{
    public static List<T> FindAll<T>(Piece piece) where T : class => ComponentExtensions.GetComponentsInChildrenUntilAnother<T, Piece>(piece, includeInactive: true);
}

public partial class PlaysetCrewBasicInitializer : Component, ICrewPlaysetPieceInitializer
{
    public virtual void OnPlaysetPieceInitialize(Piece piece)
    {
        SetupTouchAreas(piece);
        SetupVisibilityObservers(piece);
    }

    protected static void SetupTouchAreas(Piece piece)
    {
        foreach (TouchArea area in OwnedByPiece.FindAll<TouchArea>(piece))
            area.Camera ??= Camera.Main;
    }

    protected static void SetupVisibilityObservers(Piece piece)
    {
        if (OwnedByPiece.FindAll<CompoundVisibilityObserver>(piece) is [{ } first, ..])
            first.CreateAndConnectObservers();
    }
}

/// <summary>
/// Makes whoever has a face at home in a playset: it reacts, looks about and eats with the face and the mouth that it was given.
/// </summary>
public sealed partial class PlaysetCrewCharacterInitializer : PlaysetCrewBasicInitializer
{
    [SceneData, FindBelow] public partial RigBehaviourDriver? BehaviourDriver { get; set; }
    [SceneData, FindBelow] public partial EatingMouthActivator? EatingMouthActivator { get; set; }
    [SceneData, FindBelow] public partial Layer? FoodSplatLayer { get; set; }
    [SceneData, FindBelow] public partial TriggerRigReaction? TriggerRigReaction { get; set; }
    [SceneData, FindBelow] public partial LookTargetFocuser? LookTargetFocuser { get; set; }
    [SceneData, FindBelow] public partial LookTargetDefocuser? LookTargetDefocuser { get; set; }
    [SceneData] public partial CrewSlot? FaceSlot { get; set; }

    public override void OnPlaysetPieceInitialize(Piece piece)
    {
        base.OnPlaysetPieceInitialize(piece);
        SetFace(piece.FindBelow<Face>(includeInactive: true));
        SetEatingMouth(piece.FindBelow<EatingMouth>(includeInactive: true));
    }

    /// <summary>Gives the body the face of another head, or of the same one that has just come on stage.</summary>
    [ListensTo(nameof(FaceSlot))]
    void PartEnabledInSlot(CrewPart part, CrewSlot slot) => SetFace(part.FindBelow<Face>());

    void SetFace(Face? face)
    {
        if (face is null)
            return;
        TriggerRigReaction?.Face = face;
        LookTargetDefocuser?.Face = face;
        LookTargetFocuser?.Face = face;
    }

    void SetEatingMouth(EatingMouth? mouth)
    {
        if (mouth is null)
            return;
        (mouth.MessageDispatcher, mouth.SplatLayer) = (BehaviourDriver, FoodSplatLayer);
        EatingMouthActivator?.Mouth = mouth;
    }
}

/// <summary>Lets a friend doze off when nobody plays with it. One who is being dressed, or looks out of a cabin, stays awake.</summary>
public sealed partial class DozingFriend : Component, ICrewPlaysetPieceInitializer
{
    /// <summary>How much longer than others a friend may stay awake, in seconds: they don't all yawn at once.</summary>
    const float Difference = 20;

    [SceneData] public partial RigBehaviourDriver? Driver { get; set; }

    /// <summary>What sends an idle friend to sleep. Without a driver, nothing comes of it.</summary>
    [SceneData] public partial SetBehaviourAfterDelay? DozeOff { get; set; }

    public void OnPlaysetPieceInitialize(Piece piece)
    {
        if (DozeOff is not { } dozeOff)
            return;
        dozeOff.BehaviourDriver = Driver;
        dozeOff.Delay += Chance.Range(0, Difference);
    }
}

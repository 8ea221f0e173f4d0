/*
 * Passes a character's face to the listed behaviours and to whatever below this object accepts
 * one, first when assembly completes and again when the face slot gets a part that has a face.
 */
using DezoCore.Assignables;
using DezoCrew.Utils;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Tells a body which face it has: that comes with the head, and changes with it.</summary>
public sealed partial class FaceFactoryPostProcessor : Component, ICrewCharacterFactoryPostProcessor
{
    [SceneData] public List<FaceBehaviour?> FaceBehaviours { get; internal set; } = [];

    /// <summary>Where the head goes, or the face.</summary>
    [SceneData] public partial CrewSlot? FaceSlot { get; set; }

    public void OnAssemblyWillComplete(CrewCharacter character)
    {
        // Only the first face found counts; without one, the behaviours keep what they have.
        if (character.SceneObject.FindAllLasting<Face>() is [{ } face, ..])
            SetFace(face);
    }

    [ListensTo(nameof(FaceSlot), nameof(CrewSlot.PartEnabledInSlot))]
    public void OnPartEnabledInFaceSlot(CrewPart part, CrewSlot slot)
    {
        if (part.FindBelow<Face>() is { } face)
            SetFace(face);
    }

    public void SetFace(Face face)
    {
        foreach (FaceBehaviour? behaviour in FaceBehaviours)
            behaviour.OrNull()?.Face = face;
        // Reaches takers such as JawOfFace, inactive ones too, so they already have the face when
        // switched on.
        AssignableUtil.AssignInChildren(face, this, includeInactive: true);
    }

    protected override void Reset() => FaceBehaviours = [.. FindAllBelow<FaceBehaviour>()];
}

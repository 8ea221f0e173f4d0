using DezoCrew.Utils;
using DezoPlayset.Core;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Goes below the feet of whoever sits there. It has to come after the seat in the tree: only then are the knees up.</summary>
public sealed partial class Footrest : Component, ICrewCharacterFactoryPostProcessor
{
    [SceneData] public partial CrewSlot? Seat { get; set; }
    [SceneData] public partial Transform? Board { get; set; }

    public void OnAssemblyWillComplete(CrewCharacter character)
    {
        if (Seat?.ChildPart?.SceneObject.FindAllLasting<FootAnchor>() is not [{ } feet, ..] || Board is not { Parent: { } chair } board)
            return;
        board.LocalPosition = board.LocalPosition with { Y = chair.ToLocalPoint(feet.Transform.Position).Y };
    }
}

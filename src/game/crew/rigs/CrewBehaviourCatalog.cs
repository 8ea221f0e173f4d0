using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Rigs;

/// <summary>Tells what a body can do, so that whoever shows it can let it do so.</summary>
public sealed partial class CrewBehaviourCatalog : Component
{
    [SceneData] public partial RigBehaviourDriver? RigBehaviourDriver { get; set; }
    [SceneData] public partial CompoundBehaviour? BodyReaction { get; set; }
    [SceneData] public partial CompoundBehaviour? Idle { get; set; }
    [SceneData] public partial ICompoundBehaviour? Look { get; set; }
    [SceneData] public partial CompoundBehaviour? EatReaction { get; set; }
    [SceneData] public partial CompoundBehaviour? FaceReaction { get; set; }
    [SceneData] public partial CompoundBehaviour? PositiveFaceReaction { get; set; }
    [SceneData] public partial CompoundBehaviour? Sleep { get; set; }
}

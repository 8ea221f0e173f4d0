using DezoCrew.Utils;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Puts a small cap on the hair, however high that is.</summary>
public sealed partial class SmallCap : Component, ICrewCharacterFactoryPostProcessor
{
    [SceneData] public partial Transform? Look { get; set; }

    public void OnAssemblyWillComplete(CrewCharacter character) =>
        Look?.LocalPosition = new(0, character.SceneObject.FindAllLasting<HairBelowCap>() is [{ } hair, ..] ? hair.Height : 0, 0);
}

/// <summary>Hair that lifts a small cap, or lies flat below it.</summary>
public sealed partial class HairBelowCap : Component
{
    [SceneData] public float Height { get; set; }

    /// <summary>What isn't seen as long as there is a cap.</summary>
    [SceneData] public partial SceneObject? Flattened { get; set; }
}

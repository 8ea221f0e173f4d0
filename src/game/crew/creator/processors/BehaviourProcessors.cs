using DezoCrew.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Creator.Processors;

/// <summary>Options stand still: nobody in the list looks about or laughs.</summary>
public sealed class BehaviourPreviewProcessor : Component, ICreatorPreviewProcessor
{
    public void ProcessPreviewCharacter(CrewCharacter character, CrewCharacterDefinition definition) => Disable(character);

    internal static void Disable(CrewCharacter character)
    {
        foreach (RigBehaviourDriver driver in character.FindAllBelow<RigBehaviourDriver>(includeInactive: true))
            driver.IsEnabled = false;
    }
}

/// <summary>The same for what came with the option's own parts.</summary>
public sealed class BehaviourOptionPostProcessor : Component, ICreatorOptionPostProcessor
{
    public void PostProcessCharacterOption(CrewCharacter character) => BehaviourPreviewProcessor.Disable(character);
}

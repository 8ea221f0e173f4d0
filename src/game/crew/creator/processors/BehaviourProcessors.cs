using DezoCrew.Rigs;
using DezoPlayset.Rigs.Behaviours;

namespace DezoCrew.Creator.Processors;

/// <summary>Has options stand still: nobody in the list looks about or laughs.</summary>
public sealed class BehaviourPreviewProcessor : Component, ICreatorPreviewProcessor
{
    public void ProcessPreviewCharacter(CrewCharacter character, CrewCharacterDefinition definition) => Disable(character);

    internal static void Disable(CrewCharacter character)
    {
        foreach (RigBehaviourDriver driver in character.FindAllBelow<RigBehaviourDriver>(includeInactive: true))
            driver.IsEnabled = false;
    }
}

/// <summary>Has each option stand still once it is assembled: the parts that it has got of its own may have brought it to life again.</summary>
public sealed class BehaviourOptionPostProcessor : Component, ICreatorOptionPostProcessor
{
    public void PostProcessCharacterOption(CrewCharacter character) => BehaviourPreviewProcessor.Disable(character);
}

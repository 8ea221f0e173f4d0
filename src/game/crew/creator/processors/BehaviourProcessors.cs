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

/// <summary>Has an option stand still, too, once it has parts of its own, which may bring it to life again.</summary>
public sealed class BehaviourOptionPostProcessor : Component, ICreatorOptionPostProcessor
{
    public void PostProcessCharacterOption(CrewCharacter character) => BehaviourPreviewProcessor.Disable(character);
}

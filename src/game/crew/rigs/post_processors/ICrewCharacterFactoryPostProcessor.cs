namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Has something left to do once a character has all of its parts, and before anybody sees it.</summary>
public interface ICrewCharacterFactoryPostProcessor
{
    void OnAssemblyWillComplete(CrewCharacter character);
}

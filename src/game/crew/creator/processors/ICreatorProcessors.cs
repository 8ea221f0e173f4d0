using DezoCrew.Rigs;

namespace DezoCrew.Creator.Processors;

// The options of a step are copies of the character, each with one of the choices. What stands between a copy and what it is to
// show is put right by processors: they lie on the object that makes the options, and work in their order there.

public interface ICreatorPreviewProcessor
{
    /// <summary>
    /// Changes a copy of the creator's preview, which is awake meanwhile. All options are made from that copy and its definition.
    /// </summary>
    void ProcessPreviewCharacter(CrewCharacter character, CrewCharacterDefinition definition) { }

    /// <summary>Changes the definition of an option before it is assembled.</summary>
    void ProcessFinalPreviewDefinition(CrewCharacterDefinition definition) { }
}

public interface ICreatorOptionPostProcessor
{
    /// <summary>Changes an option whenever it has been assembled.</summary>
    void PostProcessCharacterOption(CrewCharacter character);
}

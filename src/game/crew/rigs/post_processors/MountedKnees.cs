using DezoCrew.Utils;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Draws up the knees of a body that sits in something: seen from the front, thighs are short.</summary>
public sealed partial class MountedKnees : Component, ICrewCharacterFactoryPostProcessor
{
    /// <summary>Shins, what they wear, and the feet.</summary>
    [SceneData] public List<Transform> Parts { get; internal set; } = [];

    /// <summary>What is seen of the thighs. They end at the knees, or they would look out beside what the shins wear.</summary>
    [SceneData] public List<Transform> Thighs { get; internal set; } = [];

    /// <summary>How far the knees are below the hips while they aren't drawn up, seen from the thighs.</summary>
    [SceneData] public float ThighLength { get; set; }

    /// <summary>How far the knees of a sitting body are drawn up, seen from the parents of the parts.</summary>
    [SceneData] public float Way { get; set; }

    /// <summary>How far the knees are drawn up now.</summary>
    [SceneData] public float Drawn { get; private set; }

    public void OnAssemblyWillComplete(CrewCharacter character) => Draw(this.GetComponentInParentUntil<CrewSlot, CrewCharacter>() is null ? 0 : Way);

    public void Draw(float way)
    {
        foreach (Transform part in Parts)
            part.LocalPosition += new Vector3(0, way - Drawn, 0);
        foreach (Transform thigh in Thighs)
            thigh.LocalScale = new(1, 1 - way / ThighLength, 1);
        Drawn = way;
    }
}

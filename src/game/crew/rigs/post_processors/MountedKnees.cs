using DezoCrew.Utils;

namespace DezoCrew.Rigs.PostProcessors;

/// <summary>Draws up the knees of a body that sits in something: seen from the front, thighs are short.</summary>
public sealed partial class MountedKnees : Component, ICrewCharacterFactoryPostProcessor
{
    /// <summary>Shins, what they wear, and the feet.</summary>
    [SceneData] public List<Transform> Parts { get; internal set; } = [];

    /// <summary>Seen from the parents of the parts.</summary>
    [SceneData] public float Way { get; set; }

    [SceneData] public bool IsMounted { get; private set; }

    public void OnAssemblyWillComplete(CrewCharacter character) => Draw(this.GetComponentInParentUntil<CrewSlot, CrewCharacter>() is not null);

    /// <summary>Up, or down again.</summary>
    public void Draw(bool up)
    {
        if (up == IsMounted)
            return;
        IsMounted = up;
        foreach (Transform part in Parts)
            part.LocalPosition += new Vector3(0, IsMounted ? Way : -Way, 0);
    }
}

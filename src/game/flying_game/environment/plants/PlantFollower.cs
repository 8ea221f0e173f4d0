namespace Quillory.Environment;

/// <summary>Hangs on a plant and goes wherever that bends it.</summary>
public sealed partial class PlantFollower : Component
{
    Vector3 m_Anchor;

    [SceneData] public partial PlantController? PlantController { get; set; }

    protected override void Start()
    {
        if (PlantController is { } plant)
            m_Anchor = plant.Transform.ToLocalPoint(Transform.Position);
    }

    protected override void LateUpdate()
    {
        if (PlantController is { } plant)
            Transform.Position = plant.GetDisplayPosition(m_Anchor);
    }
}

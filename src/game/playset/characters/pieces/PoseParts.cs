using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>Shows some parts only while the piece sits, stands or hangs, and others only while it doesn't.</summary>
public sealed partial class PoseParts : PoseListener
{
    [SceneData] public Pose Pose { get; set; }
    [SceneData] public Transform?[] Parts { get; set; } = [];
    [SceneData] public Transform?[] Others { get; set; } = [];

    protected override void OnDidPose(Pose pose)
    {
        Show(Parts, pose == Pose);
        Show(Others, pose != Pose);
    }

    static void Show(Transform?[] parts, bool isShown)
    {
        foreach (Transform? part in parts)
        {
            if (!part.Exists() || part.SceneObject.IsActive == isShown)
                continue;
            // It comes back as it is drawn, not as it swung when it went.
            foreach (RotationSpring spring in part.FindAllBelow<RotationSpring>(includeInactive: true))
                spring.Settle();
            part.SceneObject.IsActive = isShown;
        }
    }
}

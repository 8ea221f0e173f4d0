using DezoPlayset.Core;

namespace DezoPlayset.Pieces;

/// <summary>Shows some parts only while the piece sits, and others only while it doesn't.</summary>
public sealed partial class SittingBody : PoseListener
{
    [SceneData] public Transform?[] Sitting { get; set; } = [];
    [SceneData] public Transform?[] Other { get; set; } = [];

    protected override void OnDidPose(Pose pose)
    {
        Show(Sitting, pose == Pose.Sitting);
        Show(Other, pose != Pose.Sitting);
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

namespace Quillory.Cameras;

/// <summary>
/// Where the camera is while an action has the flyer. The children "CameraIn" and "CameraOut" mark where that begins and where it ends. If
/// a clip moves the camera, they go to the two ends of its way.
/// </summary>
public sealed partial class CameraBlocking : Component
{
    Cached<Transform> m_In, m_Out;
    Cached<CameraTracking> m_Tracking;

    public Transform InTransform => m_In.Get(this, static self => self.Marker("CameraIn"))!;
    public Transform OutTransform => m_Out.Get(this, static self => self.Marker("CameraOut"))!;

    public CameraTracking Tracking => m_Tracking.Get(this, static self =>
    {
        if (self.FindBelow<CameraTracking>(includeInactive: true) is { } own)
            return own;
        Transform home = self.Marker("CameraTracking");
        home.SceneObject.Add<MotionPlayer>();
        return home.SceneObject.Add<CameraTracking>();
    })!;

    public Vector3 InPosition => BeforeThePlane(InTransform);
    public Vector3 OutPosition => BeforeThePlane(OutTransform);

    protected override void Wake()
    {
        _ = (InTransform, OutTransform);
        if (Tracking.Motion is not { } motion || motion.Clip.OrNull() is not { Length: > 0 } clip)
            return;
        motion.Sample(clip.Length);
        OutTransform.Position = Tracking.Transform.Position;
        motion.Sample(0);
        InTransform.Position = Tracking.Transform.Position;
    }

    static Vector3 BeforeThePlane(Transform marker) => marker.Position with { Z = -MathF.Abs(marker.Position.Z) };

    Transform Marker(string name)
    {
        if (SceneObject.FindChild(name) is { } marker)
            return marker.Transform;
        Transform made = new SceneObject(name, SceneObject).Transform;
        made.Position = Transform.Position with { Z = CameraController.Depth };
        return made;
    }
}

namespace DezoApp;

/// <summary>Stretches its object so that a part of it fills what a camera sees, whatever the screen's shape.</summary>
public sealed partial class ViewFill : Component
{
    [SceneData] public Camera Camera { get; set; }

    /// <summary>The part that is seen, in the object's own units.</summary>
    [SceneData] public Rect Area { get; set; }

    protected override void Enabled() => Fill();
    protected override void LateUpdate() => Fill();

    void Fill()
    {
        Vector2 size = new(Camera.OrthographicSize * 2 * Camera.Aspect, Camera.OrthographicSize * 2), scale = size / Area.Size;
        Vector2 place = Camera.Transform.Position.AsVector2() - Area.Center * scale;
        Transform.LocalScale = new(scale, 1);
        Transform.Position = new(place, Transform.Position.Z);
    }
}

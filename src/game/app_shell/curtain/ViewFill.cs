namespace DezoApp;

/// <summary>
/// Lets a part of its object fill what a camera sees. It keeps its shape: on a wide screen its lower edge is out of sight, on a
/// high one it is stretched a little and its sides are.
/// </summary>
public sealed partial class ViewFill : Component
{
    /// <summary>How far the part is stretched upwards at most, where 1 is as it was drawn. Cloth that hangs in long folds looks right up to here.</summary>
    const float MostStretched = 1.6f;

    [SceneData] public Camera Camera { get; set; }

    /// <summary>The part that is seen, in the object's own units.</summary>
    [SceneData] public Rect Area { get; set; }

    protected override void Enabled() => Fill();
    protected override void LateUpdate() => Fill();

    void Fill()
    {
        Vector2 half = new(Camera.OrthographicSize * Camera.Aspect, Camera.OrthographicSize), fit = half * 2 / Area.Size;
        float wide = Math.Max(fit.X, fit.Y / MostStretched), high = Math.Max(fit.Y, wide);
        Vector2 eye = Camera.Transform.Position.AsVector2();
        Transform.LocalScale = new(wide, high, 1);
        Transform.Position = new(eye.X - Area.Center.X * wide, eye.Y + half.Y - Area.Max.Y * high, Transform.Position.Z);
    }
}

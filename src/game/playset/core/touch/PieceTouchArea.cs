using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>
/// Where a finger finds a piece. Few pieces fill the corners of their box: there, a finger that comes down on another piece means
/// that one.
/// </summary>
public sealed class PieceTouchArea : TouchArea
{
    static readonly PerSession<List<PieceTouchArea>> s_On = new(static () => []);

    /// <summary>The touch areas of all pieces that are on stage.</summary>
    public static IReadOnlyList<PieceTouchArea> All => s_On.Value;

    public override bool HitTest(Vector3 screenPoint)
    {
        if (!base.HitTest(screenPoint))
            return false;
        if (TouchAnywhere || IsOnMiddle(screenPoint))
            return true;
        foreach (PieceTouchArea other in s_On.Value)
        {
            if (other != this && other.IsOnMiddle(screenPoint))
                return false;
        }
        return true;
    }

    protected override void Enabled()
    {
        s_On.Value.Add(this);
        base.Enabled();
    }

    protected override void Disabled()
    {
        s_On.Value.Remove(this);
        base.Disabled();
    }

    /// <summary>Whether a point of the screen lies within the ellipse that fills the box of the piece.</summary>
    bool IsOnMiddle(Vector3 screenPoint)
    {
        if (Camera is not { } camera)
            return false;
        Bounds bounds = Bounds;
        Vector3 point = camera.ScreenToScene(screenPoint with { Z = bounds.Center.Z - camera.Transform.Position.Z });
        return ((point - bounds.Center).AsVector2() / bounds.Extents.AsVector2()).LengthSquared() <= 1;
    }
}

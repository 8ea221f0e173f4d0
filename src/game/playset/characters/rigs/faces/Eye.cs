namespace DezoPlayset.Rigs;

/// <summary>Moves a pupil inside the shape of its eye.</summary>
public sealed partial class Eye : Component
{
    [SceneData] public partial FacePart? Shape { get; set; }
    [SceneData] public partial FacePart? Pupil { get; set; }

    /// <summary>The part of the way to where it looks that the pupil goes in a step.</summary>
    [SceneData] public float PupilResponse { get; set; }

    /// <summary>Moves the pupil one step towards where it looks.</summary>
    /// <param name="lookVector">In the scene; at length 1 the pupil reaches the edge of the eye.</param>
    public void ApplyLookVector(Vector2 lookVector)
    {
        // Behind closed lids there is no pupil, and it comes back where it was.
        if (Shape is not { } shape || Pupil is not { Mesh: not null } pupil)
            return;
        // However large the character is, the eye is measured in its own units.
        Vector2 look = pupil.Transform.Parent?.ToLocalDirection(lookVector.AsVector3()).AsVector2() ?? lookVector;
        Bounds eye = shape.MeshBounds;
        // Half its width stands for its radius both ways. One that is wider than its eye goes behind the edge at the sides, never above and below.
        float radius = pupil.MeshBounds.Extents.X;
        Vector2 range = new(eye.Extents.X - radius, Math.Max(0, eye.Extents.Y - radius));
        pupil.LocalPosition += PupilResponse * (eye.Center.AsVector2() + range * look - pupil.LocalPosition);
    }

    public void SetShapeMesh(Mesh? mesh) => Shape?.Mesh = mesh;

    protected override void Reset() => PupilResponse = 0.3f;
}

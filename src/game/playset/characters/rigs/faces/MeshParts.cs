namespace DezoPlayset.Rigs;

public enum FacePartKey { Eye = 0, Pupil = 1, Mouth = 2 }

public enum BodyPartKey { Torso = 0, Skull = 1, Leg = 2, Arm = 3, Ear = 4, Tail = 5 }

/// <summary>A part of a character that shows now this shape, now that.</summary>
public abstract partial class MeshPart : Component
{
    [FindBelow] public partial MeshFilter? Holder { get; }

    public Mesh? Mesh { get => Holder?.SharedMesh; set => Holder?.SharedMesh = OwnShapeOf(value); }

    /// <summary>The box around the shape; empty while the part shows nothing.</summary>
    public Bounds MeshBounds => Mesh?.Bounds ?? default;

    /// <summary>Where the part is, seen from its parent. Its depth stays when it is moved.</summary>
    public Vector2 LocalPosition
    {
        get => Transform.LocalPosition.AsVector2();
        set => Transform.LocalPosition = new(value, Transform.LocalPosition.Z);
    }

    private protected virtual Mesh? OwnShapeOf(Mesh? mesh) => mesh;
}

public sealed partial class FacePart : MeshPart
{
    [SceneData] public FacePartKey Key { get; set; }

    /// <summary>The shapes that this face has of its own; none for a face that shows everything as it is.</summary>
    [SceneData] public partial FaceVariant? Variant { get; set; }

    private protected override Mesh? OwnShapeOf(Mesh? mesh) => Variant is { } variant ? variant.Of(mesh) : mesh;
}

public sealed partial class BodyPart : MeshPart
{
    [SceneData] public BodyPartKey Key { get; set; }
}

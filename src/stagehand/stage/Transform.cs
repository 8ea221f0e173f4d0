namespace Stagehand;

/// <summary>
/// Where an object stands: its place in the tree, and its position, turn and size relative to its parent.
/// x points right, y up, and smaller z is nearer to the viewer. "Scene" values are those seen from the scene's origin.
/// </summary>
public sealed partial class Transform : Component
{
    [SceneData] Vector3 m_LocalPosition;
    [SceneData] Quaternion m_LocalRotation = Quaternion.Identity;
    [SceneData] Vector3 m_LocalScale = Vector3.One;
    Matrix4x4 m_LocalToScene;
    bool m_IsStale = true;
    bool m_HasWarned;

    internal Transform(SceneObject owner)
    {
        MainThread.Ensure(owner);
        JoinObject(owner);
        owner.m_Components.Add(this);
    }

    /// <summary>Grows whenever this object, or one above it, has moved.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get => m_LocalPosition;
        set
        {
            if (value == m_LocalPosition || !Accepts(value * 0 == Vector3.Zero))
                return;
            m_LocalPosition = value;
            KeepAnchoredPosition();
            MarkStale();
        }
    }

    public Quaternion LocalRotation
    {
        get => m_LocalRotation;
        set
        {
            if (value == m_LocalRotation || !Accepts(value * 0 == default))
                return;
            m_LocalRotation = value;
            MarkStale();
        }
    }

    public Vector3 LocalScale
    {
        get => m_LocalScale;
        set
        {
            if (value == m_LocalScale || !Accepts(value * 0 == Vector3.Zero))
                return;
            m_LocalScale = value;
            MarkStale();
        }
    }

    /// <summary>The local rotation in degrees; see <see cref="Stagehand.Angles"/>.</summary>
    public Vector3 LocalAngles
    {
        get => Stagehand.Angles.FromRotation(m_LocalRotation);
        set => LocalRotation = Stagehand.Angles.ToRotation(value);
    }

    public Vector3 Position
    {
        get => LocalToScene.Translation;
        set => LocalPosition = Parent is null ? value : Parent.ToLocalPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Quaternion rotation = m_LocalRotation;
            for (Transform? at = Parent; at is not null; at = at.Parent)
                rotation = at.m_LocalRotation * rotation;
            return rotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>The scene rotation in degrees.</summary>
    public Vector3 Angles
    {
        get => Stagehand.Angles.FromRotation(Rotation);
        set => Rotation = Stagehand.Angles.ToRotation(value);
    }

    /// <summary>The size seen from the scene. Only an estimate where a turned object stands below an unevenly scaled one.</summary>
    public Vector3 Scale
    {
        get
        {
            if (Parent is null)
                return m_LocalScale;
            // What is left once the turn is taken out; the diagonal keeps mirrored axes negative.
            Matrix4x4 unturned = LocalToScene * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Rotation));
            return new(unturned.M11, unturned.M22, unturned.M33);
        }
    }

    public Vector3 Right => ToSceneDirection(Vector3.UnitX);
    public Vector3 Up => ToSceneDirection(Vector3.UnitY);

    public ref readonly Matrix4x4 LocalToScene
    {
        get
        {
            if (m_IsStale)
            {
                m_LocalToScene = LocalMatrix;
                if (Parent is not null)
                    m_LocalToScene *= Parent.LocalToScene;
                m_IsStale = false;
            }
            return ref m_LocalToScene;
        }
    }

    /// <summary>
    /// The matrix from the scene to the object's own space. It is all zeros for an object that has been scaled to nothing: every point then
    /// is its origin.
    /// </summary>
    public Matrix4x4 SceneToLocal => Matrix4x4.Invert(LocalToScene, out Matrix4x4 inverse) ? inverse : default;

    Matrix4x4 LocalMatrix
    {
        get
        {
            Matrix4x4 matrix = Matrix4x4.CreateFromQuaternion(m_LocalRotation);
            float x = m_LocalScale.X;
            float y = m_LocalScale.Y;
            float z = m_LocalScale.Z;
            matrix.M11 *= x; matrix.M12 *= x; matrix.M13 *= x;
            matrix.M21 *= y; matrix.M22 *= y; matrix.M23 *= y;
            matrix.M31 *= z; matrix.M32 *= z; matrix.M33 *= z;
            matrix.Translation = m_LocalPosition;
            return matrix;
        }
    }

    public Vector3 ToScenePoint(Vector3 local) => Vector3.Transform(local, LocalToScene);
    public Vector3 ToLocalPoint(Vector3 scene) => Vector3.Transform(scene, SceneToLocal);

    /// <summary>Brings a vector from the object's own space to the scene: turns and scales it, but doesn't move it.</summary>
    public Vector3 ToSceneVector(Vector3 local) => Vector3.TransformNormal(local, LocalToScene);
    public Vector3 ToLocalVector(Vector3 scene) => Vector3.TransformNormal(scene, SceneToLocal);

    /// <summary>Brings a direction from the object's own space to the scene: only turns it.</summary>
    public Vector3 ToSceneDirection(Vector3 local) => Vector3.Transform(local, Rotation);
    public Vector3 ToLocalDirection(Vector3 scene) => Vector3.Transform(scene, Quaternion.Inverse(Rotation));

    public void Translate(Vector3 sceneStep) => Position += sceneStep;

    /// <summary>Turns by degrees about the object's own axes.</summary>
    public void Rotate(Vector3 degrees) => LocalRotation = Quaternion.Normalize(m_LocalRotation * Stagehand.Angles.ToRotation(degrees));

    private protected override void EnsureRemovable() =>
        throw new EngineException($"'{Name}' can't do without its Transform; destroy its SceneObject to remove all of it.");

    /// <summary>
    /// Whether a new value is taken, which has to be finite. Callers multiply it with 0, which leaves 0 only of what is finite. Anything
    /// else would spread to whatever is calculated from it and never go away, so the last sound value stays.
    /// </summary>
    bool Accepts(bool isFinite)
    {
        MainThread.Ensure(this);
        if (!isFinite && !m_HasWarned)
        {
            m_HasWarned = true;
            Log.Warning($"'{Name}' was given a place, turn or size that isn't finite; it keeps the one it had. A division by 0 is the usual reason.", this);
        }
        return isFinite;
    }

    void MarkStale()
    {
        Version++;
        // Whoever is stale has told those below already; they can only be read through it.
        if (m_IsStale)
            return;
        m_IsStale = true;
        foreach (Transform child in m_Children)
            child.MarkStale();
    }
}

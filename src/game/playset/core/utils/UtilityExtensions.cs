using DezoMesh;
using DezoUtils;

namespace DezoPlayset.Utils;

/// <summary>Measures what can be seen: renderers, meshes and the view of a camera.</summary>
public static partial class UtilityExtensions
{
    /// <summary>What the camera sees at that depth of the scene.</summary>
    public static Bounds BoundsAtZ(this Camera camera, float z)
    {
        float distance = z - camera.Transform.Position.Z;
        return Bounds.FromMinMax(camera.ViewportToScene(new(0, 0, distance)), camera.ViewportToScene(new(1, 1, distance)));
    }

    /// <summary>The box around all renderers of that kind on the object and below it; a point at the object where there are none.</summary>
    public static Bounds CalculateRendererBounds<T>(this SceneObject thing) where T : Stagehand.Renderer
    {
        Reach reach = new();
        foreach (T renderer in thing.FindAllBelow<T>())
        {
            Bounds bounds = renderer.GetBounds();
            reach.Add(bounds.Min);
            reach.Add(bounds.Max);
        }
        return reach.OrPoint(thing.Transform.Position);
    }

    /// <summary>Whether a camera sees any renderer of that kind on the object or below it.</summary>
    public static bool IsVisible<T>(this SceneObject thing) where T : Stagehand.Renderer =>
        Array.Exists(thing.FindAllBelow<T>(), static renderer => renderer.IsVisible);

    /// <summary>The flat box around all meshes on the object and below it, seen from the object or from another one.</summary>
    public static Bounds CalculateLocalMeshBounds2D(this SceneObject thing, Transform? relativeTo = null)
    {
        Reach reach = new();
        foreach (MeshFilter filter in thing.FindAllBelow<MeshFilter>())
        {
            if (filter.SharedMesh is { } mesh)
                reach.AddFlat(mesh.Bounds, filter.Transform, relativeTo ?? thing.Transform);
            else
                reach.Add((relativeTo ?? thing.Transform).ToLocalPoint(filter.Transform.Position));
        }
        return reach.OrPoint((relativeTo ?? thing.Transform).ToLocalPoint(thing.Transform.Position));
    }

    /// <summary>The flat box around one mesh, seen from its object or from another one.</summary>
    public static Bounds CalcLocalMeshBounds2D(this MeshFilter filter, Transform? relativeTo = null)
    {
        Reach reach = new();
        if (filter.SharedMesh is { } mesh)
            reach.AddFlat(mesh.Bounds, filter.Transform, relativeTo ?? filter.Transform);
        return reach.OrPoint((relativeTo ?? filter.Transform).ToLocalPoint(filter.Transform.Position));
    }

    /// <summary>The box around everything that the animator can show, and its own place.</summary>
    public static Bounds CalcFullBounds(this MeshAnimator animator)
    {
        Bounds full = new(animator.Transform.Position, default);
        if (animator.Animation is not { } animation)
            return full;
        for (int frame = 0; frame < animation.Frames.Length; frame++)
        {
            for (int layer = 0; layer < animation.Layers.Length; layer++)
            {
                if (animation.GetMesh(frame, layer) is { } mesh)
                    full = full.Including(mesh.Bounds.Transformed(animator.Transform.LocalToScene));
            }
        }
        return full;
    }

    public static Bounds CalcFullBounds(this MeshAnimatorMultiplexer multiplexer)
    {
        Bounds full = new(multiplexer.Transform.Position, default);
        foreach (MeshAnimator animator in multiplexer.Animators)
            full = full.Including(animator.CalcFullBounds());
        return full;
    }

    /// <summary>The area of all triangles of the mesh, in the scene.</summary>
    public static float Area(this MeshFilter filter) => Area(filter.SharedMesh, filter.Transform);

    public static float Area(this Stagehand.Mesh? mesh, Transform? transform) => transform is null ? 0 : Area(mesh, transform.LocalToScene);
    public static float Area(this Stagehand.Mesh? mesh) => Area(mesh, Matrix4x4.Identity);

    public static float TriangleArea(Vector3 a, Vector3 b, Vector3 c) => Vector3.Cross(b - a, c - a).Length() / 2;

    static float Area(Stagehand.Mesh? mesh, in Matrix4x4 place)
    {
        if (!mesh.Exists())
            return 0;
        float area = 0;
        ReadOnlySpan<Vector3> corners = mesh.Vertices;
        MeshIndices triangles = mesh.Indices;
        for (int i = 0; i + 2 < triangles.Length; i += 3)
        {
            area += TriangleArea(Vector3.Transform(corners[triangles[i]], place), Vector3.Transform(corners[triangles[i + 1]], place),
                Vector3.Transform(corners[triangles[i + 2]], place));
        }
        return area;
    }

    /// <summary>A box that grows with each point.</summary>
    struct Reach()
    {
        Vector3 m_Min = new(float.PositiveInfinity), m_Max = new(float.NegativeInfinity);

        public void Add(Vector3 point) => (m_Min, m_Max) = (Vector3.Min(m_Min, point), Vector3.Max(m_Max, point));

        /// <summary>Adds the corners of the box in its middle plane, from one object's space to another's.</summary>
        public void AddFlat(in Bounds box, Transform from, Transform to)
        {
            for (int corner = 0; corner < 4; corner++)
            {
                Vector3 way = box.Extents * new Vector3(corner % 2 * 2 - 1, corner / 2 * 2 - 1, 0);
                Add(to.ToLocalPoint(from.ToScenePoint(box.Center + way)));
            }
        }

        public readonly Bounds OrPoint(Vector3 point) => m_Min.X > m_Max.X ? new(point, default) : Bounds.FromMinMax(m_Min, m_Max);
    }
}

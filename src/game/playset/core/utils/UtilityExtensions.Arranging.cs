namespace DezoPlayset.Utils;

// Objects and their places.
partial class UtilityExtensions
{
    /// <summary>
    /// Lets the object be seen as far as cameras are concerned: it has a mesh and a renderer afterwards, and keeps those that it had.
    /// </summary>
    public static MeshRenderer AddDefaultRenderer(this SceneObject thing, Primitive primitive = Primitive.Quad)
    {
        MeshFilter filter = thing.Find<MeshFilter>() ?? thing.Add<MeshFilter>();
        filter.SharedMesh ??= Primitives.Create(primitive);
        return thing.Find<MeshRenderer>() ?? thing.Add<MeshRenderer>();
    }

    /// <summary>Puts the object, and all below it unless told otherwise, on a layer, for cameras that show only some of them.</summary>
    public static void SetLayer(this SceneObject thing, int layerId, bool recursive = true)
    {
        thing.Layer = layerId;
        if (!recursive)
            return;
        foreach (Transform child in thing.Transform.Children)
            child.SceneObject.SetLayer(layerId);
    }

    /// <summary>Puts the object on a parent, as large and as upright as that is.</summary>
    public static Transform AffixTo(this Transform transform, Transform? parent)
    {
        transform.SetParent(parent);
        if (parent is not null)
        {
            transform.LocalPosition = Vector3.Zero;
            transform.LocalScale = Vector3.One;
            transform.LocalRotation = Quaternion.Identity;
        }
        return transform;
    }

    /// <summary>Makes the target cover what the source covers, turned as that is. What has no size can't be stretched.</summary>
    public static void MatchBounds(this Transform target, Transform source)
    {
        Quaternion turn = source.Rotation;
        float degrees = source.Angles.Z;
        source.Rotation = Quaternion.Identity;
        Vector3 size = BoxOf(source).Size;
        source.Rotation = turn;

        (target.LocalScale, target.Rotation) = (Vector3.One, Quaternion.Identity);
        Vector3 own = BoxOf(target).Size;
        target.LocalScale = new(own.X > 0 ? size.X / own.X : 1, own.Y > 0 ? size.Y / own.Y : 1, 1);

        Vector3 middle = BoxOf(target).Center;
        target.Position = RotateAroundZ(target.Position, middle, degrees);
        target.Rotation = Angles.ToRotation(0, 0, degrees);
        target.Position += BoxOf(source).Center - middle;

        static Bounds BoxOf(Transform of) => of.SceneObject.CalculateRendererBounds<MeshRenderer>();
    }

    /// <summary>Puts the children in the order of their names.</summary>
    public static void SortChildren(this Transform transform)
    {
        Transform[] sorted = [.. transform.Children.OrderBy(static child => child.Name, StringComparer.CurrentCulture)];
        for (int i = 0; i < sorted.Length; i++)
            sorted[i].SiblingIndex = i;
    }

    public static Vector3 RotateAround(Vector3 point, Vector3 pivot, Quaternion rotation) => pivot + Vector3.Transform(point - pivot, rotation);
    public static Vector3 RotateAroundZ(Vector3 point, Vector3 pivot, float degrees) => RotateAround(point, pivot, Angles.ToRotation(0, 0, degrees));
    public static Vector2 RotateAroundZ(Vector2 point, Vector2 pivot, float degrees) =>
        RotateAroundZ(point.AsVector3(), pivot.AsVector3(), degrees).AsVector2();

    public static bool EqualTo(this Color32 color, Color32 other) => color == other;
}

namespace DezoTouch;

/// <summary>
/// An area with the shape of the colliders on its object and below it. They can be switched off and still shape it, so that
/// they are in nobody else's way.
/// </summary>
public sealed partial class ColliderTouchArea : TouchArea
{
    Collider[]? m_Colliders;
    Collider2D[]? m_Colliders2D;

    /// <summary>Whether the colliders are looked for at every touch instead of once.</summary>
    [SceneData] public bool IsDirty { get; set; }

    public override bool HitTest(Vector3 screenPoint) =>
        base.HitTest(screenPoint) && Camera.OrNull() is { } camera && (HitTest3D(screenPoint, camera) || HitTest2D(screenPoint, camera));

    bool HitTest3D(Vector3 screenPoint, Camera camera)
    {
        Ray ray = camera.ScreenToRay(screenPoint.AsVector2());
        foreach (Collider collider in Gathered(ref m_Colliders))
        {
            if (collider.Exists() && collider.IsHitBy(ray, camera.Far * 2, out _))
                return true;
        }
        return false;
    }

    bool HitTest2D(Vector3 screenPoint, Camera camera)
    {
        Vector2 point = camera.ScreenToScene(screenPoint with { Z = 0 }).AsVector2();
        foreach (Collider2D collider in Gathered(ref m_Colliders2D))
        {
            if (collider.Exists() && collider.Contains(point))
                return true;
        }
        return false;
    }

    T[] Gathered<T>(ref T[]? colliders) where T : Component
    {
        if (IsDirty || colliders is null)
            colliders = FindAllBelow<T>();
        return colliders;
    }
}

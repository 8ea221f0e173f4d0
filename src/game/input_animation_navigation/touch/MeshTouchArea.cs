namespace DezoTouch;

/// <summary>
/// An area with the shape of the meshes on its object and below it. All of them count as if they stood where the area does.
/// Every triangle is tried, so it is for small meshes.
/// </summary>
public sealed partial class MeshTouchArea : TouchArea
{
    MeshFilter[]? m_MeshFilters;

    /// <summary>Whether the meshes are looked for at every touch instead of once.</summary>
    [SceneData] public bool IsDirty { get; set; }

    public override bool HitTest(Vector3 screenPoint)
    {
        if (!base.HitTest(screenPoint) || Camera.OrNull() is not { } camera)
            return false;
        if (IsDirty || m_MeshFilters is null)
            m_MeshFilters = FindAllBelow<MeshFilter>();
        Ray ray = camera.ScreenToRay(screenPoint.AsVector2());
        foreach (MeshFilter filter in m_MeshFilters)
        {
            if (filter.OrNull()?.SharedMesh is { } mesh && mesh.IsHitBy(ray, Transform.LocalToScene, camera.Far, out _))
                return true;
        }
        return false;
    }
}

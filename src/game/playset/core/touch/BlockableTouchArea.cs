using DezoCore.Depth;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>A touch area that is shielded by whatever lies over it.</summary>
public sealed partial class BlockableTouchArea : TouchArea
{
    readonly List<Collider2D> m_Blockers = [];

    /// <summary>One bit for each layer whose colliders may cover the area.</summary>
    [SceneData] public uint BlockerLayer { get; set; }

    public override bool HitTest(Vector3 screenPoint)
    {
        if (!base.HitTest(screenPoint))
            return false;
        if (Camera.OrNull() is not { } camera)
            return true;
        Bounds bounds = Bounds;
        Vector3 point = camera.ScreenToScene(screenPoint with { Z = bounds.Center.Z - camera.Transform.Position.Z });
        if (!bounds.Contains(point with { Z = bounds.Center.Z }))
            return true;
        m_Blockers.Clear();
        Collider2D.FindInBox(bounds.Center.AsVector2(), bounds.Size.AsVector2(), BlockerLayer, m_Blockers);
        Layer? own = Find<Layer>();
        foreach (Collider2D blocker in m_Blockers)
        {
            if (LiesInFrontOf(own, blocker) && blocker.Contains(point.AsVector2()))
                return false;
        }
        return true;
    }

    bool LiesInFrontOf(Layer? own, Collider2D blocker)
    {
        if (own is null)
            return true;
        if (blocker.Find<Layer>() is { } layer)
            return layer.Rank >= own.Rank;
        Log.Warning($"Collider2D {blocker.SceneObject} is missing a Layer component. It will not block BlockableTouchArea {SceneObject}", this);
        return false;
    }
}

namespace DezoApp;

/// <summary>Changes where the object of the <see cref="TransformController"/> beside it is seen, and how large, but not where it belongs.</summary>
public interface ITransformEffect
{
    Vector3 LocalPositionOffset { get; }
    Vector3 LocalScaleFactor { get; }
}

/// <summary>Places its object by a position and a scale of its own, on which any number of effects can work at the same time.</summary>
public sealed partial class TransformController : Component
{
    // Stored by themselves: while an object is loaded or copied, its effects don't know yet what they do.
    [SceneData] Vector3 m_LocalPosition;
    [SceneData] Vector3 m_LocalScale = Vector3.One;
    ITransformEffect[]? m_Effects;

    public Vector3 LocalPosition { get => m_LocalPosition; set => Change(ref m_LocalPosition, value); }
    public Vector3 LocalScale { get => m_LocalScale; set => Change(ref m_LocalScale, value); }

    /// <summary>Finds the effects anew, when some have come or gone since the first use.</summary>
    public void RefreshEffects() => m_Effects = FindAll<ITransformEffect>();

    public void ApplyEffects()
    {
        if (m_Effects is null)
            RefreshEffects();
        (Vector3 position, Vector3 scale) = (LocalPosition, LocalScale);
        foreach (ITransformEffect effect in m_Effects!)
        {
            if (!effect.Exists())
                continue;
            position += effect.LocalPositionOffset;
            scale *= effect.LocalScaleFactor;
        }
        (Transform.LocalPosition, Transform.LocalScale) = (position, scale);
    }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ApplyEffects();
    }
}

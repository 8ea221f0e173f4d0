namespace DezoCore.Depth;

/// <summary>
/// A node in the tree that decides what lies in front of what. Each layer has a thin slice of depth for itself, and in front
/// of it the layers on its child objects, in their order. Whoever comes, goes or grows moves all that lies before it.
/// </summary>
public sealed partial class Layer : Component, IComparer<Layer>
{
    /// <summary>The depth that each layer has for itself.</summary>
    public const float Spacing = 0.125f;

    static readonly PerSession<bool> s_IsLayerRegistrationDisabled = new();
    Layer? m_Parent;
    float m_Thickness;
    bool m_IsBeingInserted;

    /// <summary>Raised for a layer that has moved, and then for every layer on it.</summary>
    public event Action<Layer>? OnDepthDidChange;

    /// <summary>The direction from the back to the front.</summary>
    public static Vector3 Direction => new(0, 0, -1);

    /// <summary>Whether layers come and go without moving any others. <see cref="RefreshTree(Layer)"/> then puts all in place at once.</summary>
    public static bool IsLayerRegistrationDisabled
    {
        get => s_IsLayerRegistrationDisabled.Value;
        set => s_IsLayerRegistrationDisabled.Value = value;
    }

    /// <summary>The layer on the parent object. One on an object farther up doesn't count.</summary>
    public Layer? Parent => m_Parent = m_Parent.OrNull() ?? FindParent();

    public Layer Root
    {
        get
        {
            Layer at = this;
            while (at.Parent is { } parent)
                at = parent;
            return at;
        }
    }

    /// <summary>How many slices lie between this layer and the root; higher ones are in front.</summary>
    public int Rank => (int)MathF.Round(Vector3.Dot(Transform.Position - Root.Transform.Position, Direction) / Spacing);

    /// <summary>The depth of the layer's own slice and of all layers on it.</summary>
    public float Thickness
    {
        get => m_Thickness = MathF.Max(Spacing, m_Thickness);
        private set => m_Thickness = value;
    }

    float LocalDepth => -Transform.LocalPosition.Z;

    public int Compare(Layer? a, Layer? b) => Math.Sign((a?.Transform.SiblingIndex ?? -1) - (b?.Transform.SiblingIndex ?? -1));

    protected override void Enabled()
    {
        if (IsLayerRegistrationDisabled)
            return;
        Transform.LocalScale = Transform.LocalScale with { Z = 1 };
        if (m_IsBeingInserted)
            return;
        m_Parent = FindParent();
        RegisterWithParent(m_Parent, this);
    }

    protected override void Disabled() => Leave();

    protected override void Destroyed() => Leave();

    void Leave()
    {
        if (!IsLayerRegistrationDisabled)
            DeregisterFromParent(m_Parent, this);
    }

    Layer? FindParent() => SceneObject.Parent?.Find<Layer>();

    void ChangeLocalDepth(float delta)
    {
        Transform.LocalPosition += delta * Direction;
        NotifyDepthDidChange();
    }

    void NotifyDepthDidChange()
    {
        Log.GuardEach(OnDepthDidChange, this, static (handler, layer) => handler(layer));
        for (int i = 0; i < m_Children.Count; i++)
            m_Children[i].NotifyDepthDidChange();
    }
}

using System.Collections.Immutable;

namespace DezoPlayset.Parallax;

// The tree of scenery follows the tree of objects. A node notices that its object has come under another parent when its own
// parent is next asked for, and keeps its place and depth across the move.
partial class ParallaxTransform
{
    [SceneData] ParallaxTransform? m_ParallaxParent;

    /// <summary>The parent that the object had when the parent of the node was found.</summary>
    [SceneData] Transform? m_TransformParent;

    /// <summary>The pieces of scenery right below this one that are on; the others stay where they are.</summary>
    public ImmutableArray<ParallaxTransform> ParallaxChildren { get; private set; } = [];

    public ParallaxTransform? ParallaxParent
    {
        get
        {
            if (Transform.Parent != m_TransformParent)
            {
                m_TransformParent = Transform.Parent;
                ParallaxTransform? parent = FindParallaxParent(), previous = m_ParallaxParent.OrNull();
                if (parent != previous)
                {
                    m_ParallaxParent = parent;
                    OnParentDidChange(previous, parent);
                }
            }
            return m_ParallaxParent.OrNull();
        }
    }

    public ParallaxTransform? FindParallaxParent() => Transform.Parent?.FindAbove<ParallaxTransform>();

    public void RegisterWithParent() => RegisterWithParent(ParallaxParent);

    public void RegisterWithParent(ParallaxTransform? parent)
    {
        if (parent.Exists() && !parent.ParallaxChildren.Contains(this))
            parent.ParallaxChildren = parent.ParallaxChildren.Add(this);
    }

    public void DeregisterFromParent(ParallaxTransform? parent) => parent.OrNull()?.ParallaxChildren = parent!.ParallaxChildren.Remove(this);

    public void ApplyChildParallaxPositions()
    {
        foreach (ParallaxTransform child in ParallaxChildren)
            child.ApplyParallaxPosition();
    }

    public void RefreshChildParallaxPositions()
    {
        foreach (ParallaxTransform child in ParallaxChildren)
            child.RefreshParallaxPosition();
    }

    protected override void Enabled() => RegisterWithParent();
    protected override void Disabled() => DeregisterFromParent(ParallaxParent);

    void OnParentDidChange(ParallaxTransform? previous, ParallaxTransform? current)
    {
        DeregisterFromParent(previous);
        if (IsOn)
            RegisterWithParent(current);
        PreserveParallaxPosition(previous, current);
    }

    void PreserveParallaxPosition(ParallaxTransform? previous, ParallaxTransform? current)
    {
        Vector2 position = previous?.TransformParallaxPoint(LocalParallaxPosition) ?? LocalParallaxPosition;
        float depth = previous?.TransformParallaxDepth(LocalParallaxDepth) ?? LocalParallaxDepth;
        LocalParallaxPosition = current?.InverseTransformParallaxPoint(position) ?? position;
        LocalParallaxDepth = current?.InverseTransformParallaxDepth(depth) ?? depth;
    }
}

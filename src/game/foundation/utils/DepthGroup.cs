namespace DezoUtils;

public interface IDepthGroupElement
{
    DepthGroup? DepthGroup { get; set; }
    Transform Transform { get; }
}

public sealed class DepthGroupElement : Component, IDepthGroupElement
{
    public DepthGroup? DepthGroup { get; set; }
}

/// <summary>Stacks its elements in depth, the newest in front.</summary>
public sealed partial class DepthGroup : Component
{
    readonly List<IDepthGroupElement> m_Elements = [];

    public event Action<DepthGroup, IDepthGroupElement>? OnAddElement;
    public event Action<DepthGroup, IDepthGroupElement>? OnRemoveElement;
    public event Action<DepthGroup, IDepthGroupElement>? OnSetElementDepth;

    /// <summary>Whether elements become children of the group while they are in it.</summary>
    [SceneData] public bool IsElementContainer { get; set; }

    /// <summary>Whether the others move up when one leaves.</summary>
    [SceneData] public bool CompactOnRemove { get; set; }

    [SceneData] public float Spacing { get; set; }

    /// <summary>The elements from the back to the front.</summary>
    public IReadOnlyList<IDepthGroupElement> Elements => m_Elements;

    float Back => Transform.Position.Z;

    /// <summary>Puts the element in front of all others, also one that is in the group already.</summary>
    public void AddElement(IDepthGroupElement element)
    {
        element.DepthGroup.OrNull()?.RemoveElement(element);
        ForgetDestroyed();
        float front = m_Elements.Count == 0 ? Back : m_Elements[^1].Transform.Position.Z - Spacing;
        m_Elements.Add(element);
        element.DepthGroup = this;
        SetElementDepth(element, front);
        if (IsElementContainer)
            element.Transform.SetParent(Transform);
        OnAddElement?.Invoke(this, element);
    }

    public void RemoveElement(IDepthGroupElement element)
    {
        if (!m_Elements.Contains(element))
            return;
        if (IsElementContainer && element.Transform.Parent == Transform)
            element.Transform.SetParent(Transform.Parent);
        m_Elements.Remove(element);
        element.DepthGroup = null;
        if (CompactOnRemove)
            CompactElements();
        OnRemoveElement?.Invoke(this, element);
    }

    /// <summary>Closes the gaps between the elements.</summary>
    public void CompactElements()
    {
        ForgetDestroyed();
        for (int i = 0; i < m_Elements.Count; i++)
            SetElementDepth(m_Elements[i], Back - i * Spacing);
    }

    public void SetElementDepth(IDepthGroupElement element, float depth)
    {
        element.Transform.Position = element.Transform.Position with { Z = depth };
        OnSetElementDepth?.Invoke(this, element);
    }

    void ForgetDestroyed() => m_Elements.RemoveAll(static element => !element.Exists());
}

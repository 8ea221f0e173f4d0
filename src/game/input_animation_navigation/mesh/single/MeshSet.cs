using DezoMesh.Internal;

namespace DezoEngine;

/// <summary>
/// Shows one of the animators below it and hides the others. Each has a key, the names of the objects that lead to it:
/// "Trap/Hit".
/// </summary>
public sealed partial class MeshSet : Component
{
    public delegate void Block(MeshSetElement element);

    static readonly Block s_Stop = static element => element.Animator.OrNull()?.Stop();

    /// <summary>The animator that was shown last.</summary>
    public MeshSetElement? ActiveElement { get; private set; }

    /// <summary>The animators of the set, by key. Those that come later don't belong to it.</summary>
    public Dictionary<string, MeshSetElement> Elements => field ??= FindElements();

    public MeshSetElement? Find(string? key) => string.IsNullOrEmpty(key) ? null : Elements.GetValueOrDefault(key);
    public MeshAnimator? FindAnimator(string? key) => Find(key)?.Animator.OrNull();

    /// <summary>The key of a component below the set; empty for the set's own object.</summary>
    public string GetKey(Component component) => ObjectPath.Between(SceneObject, component.SceneObject, '/');

    public void Activate(string? key, Block? activate) => Activate(Find(key), activate);
    public void Activate(string? key, Block? activate, Block? deactivate) => Activate(Find(key), activate, deactivate);
    public void Activate(MeshSetElement? element, Block? activate) => Activate(element, activate, s_Stop);

    /// <summary>
    /// Shows one animator, and hides all others before. <paramref name="deactivate"/> runs before each is hidden, <paramref
    /// name="activate"/> after the one is shown. Without an element, nothing is shown.
    /// </summary>
    public void Activate(MeshSetElement? element, Block? activate, Block? deactivate)
    {
        foreach (MeshSetElement other in Elements.Values)
        {
            if (other == element)
                continue;
            deactivate?.Invoke(other);
            other.Toggle(false);
        }
        if (element is null)
            return;
        element.Toggle(true);
        activate?.Invoke(element);
        ActiveElement = element;
    }

    public void Jump(string? key, int frame) => Activate(key, element => element.Animator.OrNull()?.Jump(frame));
    public void Play(string? key) => Activate(key, static element => element.Animator.OrNull()?.Play());
    public void Play(string? key, int frame) => Activate(key, element => element.Animator.OrNull()?.Play(frame));
    public void Stop(string? key) => Activate(key, s_Stop);

    public void Each(Block action)
    {
        foreach (MeshSetElement element in Elements.Values)
            action(element);
    }

    protected override void Wake() => _ = Elements;

    Dictionary<string, MeshSetElement> FindElements()
    {
        Dictionary<string, MeshSetElement> elements = [];
        bool hasFirst = false;
        foreach (MeshAnimator animator in FindAllBelow<MeshAnimator>(includeInactive: true))
        {
            string key = GetKey(animator);
            if (key == "")
                continue;
            MeshSetElement element = new(key, animator);
            if (!hasFirst && animator.SceneObject.IsActive)
            {
                hasFirst = true;
            }
            else
            {
                animator.Stop();
                element.Toggle(false);
            }
            if (!elements.TryAdd(key, element))
                Log.Warning($"[MeshSet] '{Name}' has two animators with the key {key}; only the first can be shown.", this);
        }
        return elements;
    }
}

/// <summary>One animator of a set.</summary>
public sealed class MeshSetElement(string key, MeshAnimator animator)
{
    public string Key { get; } = key;
    public MeshAnimator? Animator { get; } = animator;
    public MeshRenderer? Renderer { get; } = animator.MeshRenderer;

    public void Toggle(bool visible) => Renderer.OrNull()?.IsEnabled = visible;
}

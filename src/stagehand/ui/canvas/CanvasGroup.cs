namespace Stagehand.UI;

/// <summary>Fades everything below an object together, and can take it out of the player's reach.</summary>
public sealed partial class CanvasGroup : Component
{
    /// <summary>How opaque the group is, from 0 to 1. What can't be seen any more is still laid out and still takes touches.</summary>
    [SceneData] public float Alpha { get; set => Change(ref field, Math.Clamp(value, 0, 1)); } = 1;

    /// <summary>Whether the controls below can be used. Those that can't look switched off.</summary>
    [SceneData] public bool IsInteractable { get; set => Change(ref field, value); } = true;

    /// <summary>Whether graphics below take touches, or let them through to what lies behind.</summary>
    [SceneData] public bool TakesTouches { get; set => Change(ref field, value); } = true;

    /// <summary>Whether the groups above this one count for nothing here.</summary>
    [SceneData] public bool IgnoresParents { get; set => Change(ref field, value); }

    /// <summary>Whether the groups on and above the object let its controls be used.</summary>
    public static bool Allows(SceneObject at)
    {
        for (SceneObject? above = at; above is not null; above = above.Parent)
        {
            if (above.Find<CanvasGroup>() is not { IsOn: true } group)
                continue;
            if (!group.IsInteractable)
                return false;
            if (group.IgnoresParents)
                return true;
        }
        return true;
    }

    protected override void Enabled() => CanvasUpdates.Current.MarkStructure();
    protected override void Disabled() => CanvasUpdates.Current.MarkStructure();

    void Change<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        if (IsOn)
            CanvasUpdates.Current.MarkStructure();
    }
}

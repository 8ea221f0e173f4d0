using DezoPlayset.Looking;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>A notch's worth of a wheel and what lies in it.</summary>
public sealed class WheelElement : Component, IControlElement
{
    MeshRenderer[]? m_Meshes;
    GrabbedLookTarget? m_GrabbedLookTarget;
    SceneObject? m_Element;

    public SceneObject Cell { get => field.OrNull() ?? SceneObject; set; } = null!;
    public SceneObject Element { get => m_Element.OrNull() ?? SceneObject; set => m_Element = value; }

    /// <summary>What this one repeats, when it is only there to fill the wheel.</summary>
    public SceneObject? MappedElement { get => field.OrNull(); set; }

    /// <summary>What is chosen when the wheel rests here.</summary>
    public SceneObject SelectedElement => MappedElement ?? Element;

    public IReadOnlyList<MeshRenderer> Meshes => m_Meshes ??= FindAllBelow<MeshRenderer>();

    /// <summary>What lay in it was destroyed.</summary>
    internal bool IsEmpty => !m_Element.Exists();

    /// <summary>Whether the wheel shows it now.</summary>
    internal bool IsInSight { get; set; }

    /// <summary>Whether the item lies in this notch, also when it was destroyed since.</summary>
    internal bool Has(SceneObject item) => m_Element == item;

    /// <summary>Does nothing: things on a wheel keep their looks.</summary>
    public void SetMaterial(Material? material) { }

    /// <summary>Switches the thing off. Out of sight, nobody looks at it any more.</summary>
    public void Disable()
    {
        if (!SceneObject.IsActive)
            return;
        m_GrabbedLookTarget = m_GrabbedLookTarget.OrNull() ?? FindBelow<GrabbedLookTarget>();
        if (m_GrabbedLookTarget is { IsActive: true } target)
            target.Deactivate();
        SceneObject.IsActive = false;
    }
}

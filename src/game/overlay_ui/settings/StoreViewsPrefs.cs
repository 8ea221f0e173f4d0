using DezoCore.Resources;

namespace DezoStore;

/// <summary>Marks a kind of view that can be opened by its type, and so has a template in the settings.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ReferenceableViewAttribute : Attribute
{
    /// <summary>Whether an edition may do without the view.</summary>
    public bool IsOptional { get; init; }
}

/// <summary>The template of one kind of view.</summary>
[SceneData]
public readonly partial record struct ViewReference(string ResourceGuid, string AssemblyQualifiedName)
{
    public ViewReference(Type type, string resourceGuid) : this(resourceGuid, type.FullName!) { }
}

/// <summary>Which template belongs to which view.</summary>
[SceneData]
public sealed partial class StoreViewsPrefs
{
    Dictionary<Type, string>? m_ViewResourceGuidDict;

    [SceneData] public List<ViewReference> ViewReferences { get; internal set; } = [];

    /// <summary>The GUID of a view's template. Null, with an error, for a view that isn't listed.</summary>
    public string? GetViewGuidForType(Type type)
    {
        if (Templates.TryGetValue(type, out string? guid))
            return guid;
        StoreContext.Store.Error($"Could not guid for type {type.Name}. Make sure a prefab is set in StorePrefs");
        return null;
    }

    public bool HasViewPrefabForType(Type type) => Templates.TryGetValue(type, out string? guid) && guid != "";

    /// <summary>The template of a view. Null, without a word, for one that isn't listed: an edition can do without it.</summary>
    public ResourceReference? GetViewPrefabForType(Type type)
    {
        if (!Templates.TryGetValue(type, out string? guid))
            return null;
        if (guid == "")
            StoreContext.Store.Error($"Could not get prefab for type {type.Name}. Make sure a prefab is set in StorePrefs");
        else if (!ResourceMap.Contains(guid))
            StoreContext.Store.Error($"Could not get find prefab guid for type {type.Name} in resource map. Make sure you update the resource map");
        else
            return new ResourceReference { Guid = guid };
        return null;
    }

    /// <summary>
    /// Lists every view that can be opened by its type, by name. One without a template is listed as well, so that whoever opens
    /// it hears what is missing. For authoring tools.
    /// </summary>
    /// <param name="findTemplate">The GUID of a view's template, or null.</param>
    internal void UpdateViewReferences(Func<Type, string?> findTemplate)
    {
        ViewReferences = [];
        m_ViewResourceGuidDict = null;
        foreach (Type view in ReflectionHelpers.GetTypesWithAttribute<ReferenceableViewAttribute>().OrderBy(static view => view.Name, StringComparer.Ordinal))
            ViewReferences.Add(new(view, findTemplate(view) ?? ""));
    }

    Dictionary<Type, string> Templates
    {
        get
        {
            if (m_ViewResourceGuidDict is not null)
                return m_ViewResourceGuidDict;
            m_ViewResourceGuidDict = [];
            foreach (ViewReference reference in ViewReferences)
            {
                if (SceneDataTypes.Find(reference.AssemblyQualifiedName) is { } type)
                    m_ViewResourceGuidDict[type] = reference.ResourceGuid;
                else
                    StoreContext.Store.Warning($"Could not find type for name {reference.AssemblyQualifiedName}");
            }
            return m_ViewResourceGuidDict;
        }
    }
}

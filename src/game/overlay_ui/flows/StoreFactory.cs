/*
 * Creates coordinators by reflection, and view loaders that get the root transform. Register swaps
 * the type of a coordinator, or the view type by which a template is looked up, for calls made
 * after it.
 */
using DezoCore.Resources;

namespace DezoStore;

/// <summary>Makes flows and views, and places the views on the canvas of the layer over the scenes.</summary>
public sealed class StoreFactory(Transform? rootTransform) : IStoreFactory
{
    readonly Dictionary<Type, Type> m_Replacements = [];

    public void Register<TBase, TDerived>() where TBase : class where TDerived : TBase
    {
        if (typeof(TDerived).IsAbstract)
            throw new ArgumentException("[DezoStore] StoreFactory : cannot register interface or abstract types as factory.");
        m_Replacements[typeof(TBase)] = typeof(TDerived);
    }

    public T CreateCoordinator<T>(string? context) where T : Coordinator
    {
        // Needs a public parameterless constructor. The cast holds because Register takes only a
        // TDerived that is a TBase.
        T coordinator = (T)Activator.CreateInstance(Replace(typeof(T)))!;
        coordinator.Context = string.IsNullOrEmpty(context) ? "Unknown" : context;
        return coordinator;
    }

    public ViewLoader<T> CreateViewLoader<T>() where T : View => CreateViewLoader<T>(StorePrefs.Instance.Views.GetViewPrefabForType(Replace(typeof(T))));

    public ViewLoader<T> CreateViewLoader<T>(ResourceReference? resourceReference) where T : View => new(resourceReference, rootTransform);

    /// <summary>
    /// An empty or unmapped guid still gives a loader, but one with a null reference.
    /// </summary>
    public ViewLoader<T> CreateViewLoader<T>(string? viewGuid) where T : View =>
        CreateViewLoader<T>(!string.IsNullOrEmpty(viewGuid) && ResourceMap.Contains(viewGuid) ? new ResourceReference { Guid = viewGuid } : null);

    /// <summary>
    /// One step, by exact type: with A to B and B to C registered, A gives B.
    /// </summary>
    Type Replace(Type type) => m_Replacements.GetValueOrDefault(type, type);
}

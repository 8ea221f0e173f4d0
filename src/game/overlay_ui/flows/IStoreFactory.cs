using DezoCore.Resources;

namespace DezoStore;

/// <summary>Makes the flows and views of the layer over the scenes. An edition can put its own in place of any.</summary>
public interface IStoreFactory
{
    void Register<TBase, TDerived>() where TBase : class where TDerived : TBase;

    T CreateCoordinator<T>(string? context) where T : Coordinator;

    /// <summary>Makes a loader with the template that the settings name for that view.</summary>
    ViewLoader<T> CreateViewLoader<T>() where T : View;

    ViewLoader<T> CreateViewLoader<T>(ResourceReference? resourceReference) where T : View;
    ViewLoader<T> CreateViewLoader<T>(string? viewGuid) where T : View;
}

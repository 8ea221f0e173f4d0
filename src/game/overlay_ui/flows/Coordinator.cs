using System.Collections;

namespace DezoStore;

/// <summary>One flow of pages. Its steps are a routine that the <see cref="ICoordinatorRunner"/> carries out; whoever makes the flow sets its actions first.</summary>
public abstract class Coordinator
{
    ICoordinatorRunner? m_CoordinatorRunner;
    IStoreModel? m_StoreModel;
    IStoreFactory? m_StoreFactory;
    IEnumerator? m_Coroutine;

    /// <summary>Carries out the flow. Null only where there is no layer over the scenes, as in a build that has failed to make one.</summary>
    public ICoordinatorRunner? CoordinatorRunner => m_CoordinatorRunner ??= StoreServices.Get<ICoordinatorRunner>();
    public IStoreModel? StoreModel => m_StoreModel ??= StoreServices.Get<IStoreModel>();
    public IStoreFactory? StoreFactory => m_StoreFactory ??= StoreServices.Get<IStoreFactory>();

    /// <summary>The place from which the flow was opened, for the statistics.</summary>
    public string Context { get; set; } = "";

    /// <summary>The steps of the flow, as one routine that runs once.</summary>
    public IEnumerator Coroutine => m_Coroutine ??= RunImpl();

    protected abstract IEnumerator RunImpl();
}

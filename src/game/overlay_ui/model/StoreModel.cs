namespace DezoStore;

/// <summary>The model of an edition that knows no accounts.</summary>
public sealed class StoreModel(IConfigModel config) : IStoreModel
{
    IInternetReachabilityOperation? m_Reachability;

    public IAccountModel? Account => null;
    public IConfigModel Config { get; } = config;

    public IInternetReachabilityOperation CheckInternetReachability() =>
        m_Reachability is { State: InternetReachabilityOperationState.Running } running ? running : m_Reachability = new InternetReachabilityOperation();
}

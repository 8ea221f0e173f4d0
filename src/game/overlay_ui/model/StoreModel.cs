namespace DezoStore;

/// <summary>Everything that the pages for grown-ups know, with the account at the web service.</summary>
public sealed class StoreModel(IConfigModel config) : IStoreModel
{
    IInternetReachabilityOperation? m_Reachability;

    /// <summary>The account at the web service, made on first use.</summary>
    public IAccountModel Account => field ??= new AccountModel();

    public IConfigModel Config { get; } = config;

    public IInternetReachabilityOperation CheckInternetReachability() =>
        m_Reachability is { State: InternetReachabilityOperationState.Running } running ? running : m_Reachability = new InternetReachabilityOperation();
}

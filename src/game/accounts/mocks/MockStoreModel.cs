namespace DezoStore;

/// <summary>Lets pages be tried out without a service and a network.</summary>
public sealed class MockStoreModel(IConfigModel config) : IStoreModel
{
    /// <summary>Made on first use, in the state that is chosen then.</summary>
    public IAccountModel Account => field ??= MockDefaultValueUtil.Create<MockAccountModel>() ?? new MockAccountModel();

    public IConfigModel Config { get; } = config;

    public IInternetReachabilityOperation CheckInternetReachability() => MockDefaultValueUtil.Create<MockInternetReachabilityOperation>() ?? MockInternetReachabilityOperation.Presets.Reachable;
}

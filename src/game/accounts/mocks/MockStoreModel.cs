namespace DezoStore;

/// <summary>Lets pages be tried out without a service and a network.</summary>
public sealed class MockStoreModel : IStoreModel
{
    IAccountModel? m_Account;

    public MockStoreModel(IConfigModel config)
    {
        Config = config;
        MockDefaultValueUtil.OnDefaultValueChanged += (kind, _) =>
        {
            if (kind == typeof(MockAccountModel))
                m_Account = null;
        };
    }

    /// <summary>The account in the state that a developer has chosen, and another one when that changes.</summary>
    public IAccountModel Account => m_Account ??= MockDefaultValueUtil.Create<MockAccountModel>() ?? new MockAccountModel();

    public IConfigModel Config { get; }

    public IInternetReachabilityOperation CheckInternetReachability() => MockDefaultValueUtil.Create<MockInternetReachabilityOperation>() ?? MockInternetReachabilityOperation.Presets.Reachable;
}

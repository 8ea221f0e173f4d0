namespace DezoStore;

/// <summary>What the pages for grown-ups know and can ask.</summary>
public interface IStoreModel
{
    IAccountModel Account { get; }

    IConfigModel Config { get; }

    /// <summary>Asked before every request. One that still runs is shared.</summary>
    IInternetReachabilityOperation CheckInternetReachability();
}

namespace DezoStore;

/// <summary>What the pages for grown-ups know and can ask.</summary>
public interface IStoreModel
{
    IAccountModel Account { get; }

    IConfigModel Config { get; }

    /// <summary>Asks whether there is a network, as is done before every request. A question that still runs is shared.</summary>
    IInternetReachabilityOperation CheckInternetReachability();
}

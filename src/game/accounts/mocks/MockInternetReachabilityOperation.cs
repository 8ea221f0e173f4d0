namespace DezoStore;

/// <summary>Says that there is a network, or none, whatever the device has.</summary>
public sealed class MockInternetReachabilityOperation : IInternetReachabilityOperation
{
    public InternetReachabilityOperationError Error => InternetReachabilityOperationError.None;
    public bool IsReachable => Reachability is InternetReachability.ReachableViaCarrierDataNetwork or InternetReachability.ReachableViaLocalAreaNetwork;
    public InternetReachability Reachability { get; init; }
    public InternetReachabilityOperationState State { get; init; }
    public bool KeepWaiting => State == InternetReachabilityOperationState.Running;

    public static class Presets
    {
        [DefaultValue("Not Reachable")]
        public static MockInternetReachabilityOperation NotReachable => new() { Reachability = InternetReachability.NotReachable, State = InternetReachabilityOperationState.Complete };

        [DefaultValue("Reachable", isPreselected: true)]
        public static MockInternetReachabilityOperation Reachable => new() { Reachability = InternetReachability.ReachableViaLocalAreaNetwork, State = InternetReachabilityOperationState.Complete };
    }
}

using System.Collections;

namespace DezoStore;

public enum InternetReachability { Unknown, NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork }

public enum InternetReachabilityOperationState { Unknown, Running, Complete, Error }

public enum InternetReachabilityOperationError { None }

/// <summary>Whether there is a network, asked before a request. Routines can wait for the answer.</summary>
public interface IInternetReachabilityOperation : IWaitable
{
    InternetReachabilityOperationError Error { get; }
    bool IsReachable { get; }
    InternetReachability Reachability { get; }
    InternetReachabilityOperationState State { get; }
}

/// <summary>Asks the device whether there is a network, and sends nothing. If there is one, the answer comes in the next frame.</summary>
public sealed class InternetReachabilityOperation : IInternetReachabilityOperation
{
    public InternetReachabilityOperation()
    {
        if (DeviceProfile.Current.Network != NetworkKind.None && CoroutineRunner.Instance is { } runner)
        {
            State = InternetReachabilityOperationState.Running;
            runner.StartRoutine(Check());
            return;
        }
        Reachability = InternetReachability.NotReachable;
        State = InternetReachabilityOperationState.Complete;
    }

    public InternetReachabilityOperationError Error => InternetReachabilityOperationError.None;
    public bool IsReachable => Reachability is InternetReachability.ReachableViaCarrierDataNetwork or InternetReachability.ReachableViaLocalAreaNetwork;
    public InternetReachability Reachability { get; private set; }
    public InternetReachabilityOperationState State { get; private set; }
    public bool KeepWaiting => State == InternetReachabilityOperationState.Running;

    IEnumerator Check()
    {
        Reachability = DeviceProfile.Current.Network switch
        {
            NetworkKind.Carrier => InternetReachability.ReachableViaCarrierDataNetwork,
            NetworkKind.LocalArea => InternetReachability.ReachableViaLocalAreaNetwork,
            _ => InternetReachability.Unknown,
        };
        yield return null;
        State = InternetReachabilityOperationState.Complete;
    }
}

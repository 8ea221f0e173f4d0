using System.Collections;

namespace DezoStore;

/// <summary>
/// Tells parents with an old account that it needs an update. Whether they can put that off is for the maker to say; when nobody
/// answers, it is as it was the last time.
/// </summary>
public class AccountMigrationCoordinator : AccountCoordinator
{
    const string ForcedContext = "Force Account Creation", PitchContext = "Pitch Account Creation";

    public Action? SkipAction { get; set; }

    /// <summary>Called when the parent has put the update off.</summary>
    public Action? CloseAction { get; set; }

    public Action? CompleteAction { get; set; }

    /// <summary>Whether the flow shows that it waits for the maker's answer. Otherwise, what is open stays so until the answer is there.</summary>
    public bool ShowActivityIndicator { get; set; }

    protected override IEnumerator RunImpl()
    {
        RunMigration();
        yield break;
    }

    protected void RunMigration() => RunNext(RunMigrationImpl());

    IEnumerator RunMigrationImpl()
    {
        if (ShowActivityIndicator)
            yield return OpenViewAsCoroutine(CreateActivityIndicator());
        if (StoreModel is not { } model)
            yield break;
        IDefineFlowOperation flow = model.Config.DefineFlow();
        yield return flow;
        if (flow.State == DefineFlowOperationState.Complete && model.Config.SettingsFlow is { } settings)
            model.Account.IsAccountCreationForced = settings.ForceAccountCreation;

        if (model.Account.IsAccountCreationForced)
        {
            TrackResult(ForcedContext);
            RunForceAccountCreation();
        }
        else
        {
            TrackResult(PitchContext);
            RunPitchAccountCreation();
        }
    }

    protected void RunForceAccountCreation() =>
        OpenView(CreateViewLoader<AccountCreatePitchForcedView>(pitch => pitch.PrimaryAction = OnForceAccountCreationContinue));

    protected void OnForceAccountCreationContinue()
    {
        TrackPitch("Forced Migration", "Yes");
        RunParentalLock(ForcedContext, () => RunAccountCreation(ForcedContext, null, () => SkipAction?.Invoke(), () => CompleteAction?.Invoke()), null, RunForceAccountCreation);
    }

    protected void RunPitchAccountCreation() => OpenView(CreateViewLoader<AccountCreatePitchView>(pitch =>
        (pitch.CloseAction, pitch.PrimaryAction) = (OnPitchAccountCreationClose, OnPitchAccountCreationContinue)));

    protected void OnPitchAccountCreationClose()
    {
        TrackPitch("Not Forced", "No");
        CloseAction?.Invoke();
    }

    protected void OnPitchAccountCreationContinue()
    {
        TrackPitch("Not Forced", "Yes");
        RunParentalLock(PitchContext, () => RunAccountCreation(PitchContext, RunPitchAccountCreation, null, () => CompleteAction?.Invoke()), null, RunPitchAccountCreation);
    }

    protected void RunAccountCreation(string context, Action? backAction, Action? skipAction, Action? completeAction) => RunNext(CreateCoordinator<AccountUpdateCoordinator>(context, update =>
    {
        update.BackAction = backAction ?? RunForceAccountCreation;
        update.SkipAction = skipAction;
        update.CompleteAction = completeAction;
    }));

    protected void TrackResult(string action) =>
        Track(StoreAnalytics.Event_AccountOnboardingResult, ("AccountStatus", AccountStatus), ("Action", action));

    static void TrackPitch(string context, string status) => Track(StoreAnalytics.Event_AccountCreationPitchResult, ("Context", context), ("Status", status));
}

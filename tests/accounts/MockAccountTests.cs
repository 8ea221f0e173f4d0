/*
 * Tries the mock account model, whose operations run for a moment without a service and then end
 * as a developer has chosen. The choice is kept for each type of operation in
 * MockDefaultValueUtil, and the model's next operation of that type follows it. These choices are
 * static and outlast a model, so a test that changes them has to reset them.
 */
using DezoStore;

namespace Tests.Accounts;

/// <summary>Pages can be tried without a service, and a developer decides how it goes.</summary>
public sealed class MockAccountTests : TestSession
{
    readonly IStoreModel m_Model = new MockStoreModel(new ConfigModel());

    IAccountModel Account => m_Model.Account;

    T Ended<T>(T operation) where T : IAccountOperation
    {
        // A mock has to be running at first, or a page would never get to show that it is waiting.
        Assert.True(operation.KeepWaiting);
        Until("it has ended", () => !operation.KeepWaiting, limit: 0.2f);
        return operation;
    }

    [Fact]
    public void As_delivered_everything_succeeds()
    {
        Assert.False(Account.IsUserSignedIn);
        Assert.Equal(AccountOperationState.Complete, Ended(Account.AccountSignIn("", "")).State);
        // The model works on this shared preset itself, so signing out further down also puts the
        // preset back.
        Assert.True(MockAccountModel.Presets.NoAccount.IsUserSignedIn);
        // Functions and not operations, because an operation starts when it is made; each begins
        // after the one before has ended.
        Func<IAccountOperation>[] requests =
            [() => Account.AccountCreation("", ""), () => Account.AccountResetPassword(""), () => Account.AccountContactUs("", "", "", ""), Account.AccountFetchProfile, Account.AccountChangePassword];
        foreach (Func<IAccountOperation> ask in requests)
            Assert.Equal(AccountOperationState.Complete, Ended(ask()).State);
        Assert.Equal("/account/changeemail/", Ended(Account.AccountChangeEmail()).ChangeEmailUrl);
        Ended(Account.AccountSignOut());
        Assert.False(Account.IsUserSignedIn);
        Assert.True(m_Model.CheckInternetReachability().IsReachable);
    }

    [Fact]
    public void A_developer_chooses_another_outcome_and_takes_it_back()
    {
        // The order of the labels gives the indices used below: 0 is the time-out, 1 the wrong
        // information.
        Assert.Equal(["Time Out", "Wrong Information", "Unknown Error", "Complete"], MockDefaultValueUtil.GetDefaultValueProvider<MockAccountSignInOperation>().DefaultValueLabels);
        List<int> chosen = [];
        MockDefaultValueUtil.OnDefaultValueChanged += (_, index) => chosen.Add(index);
        MockDefaultValueUtil.SetDefaultValue<MockAccountSignInOperation>("WrongInformation");
        // An unknown name changes nothing and raises no event: the outcome below is still the one
        // chosen before, and the list at the end has no entry for it.
        MockDefaultValueUtil.SetDefaultValue<MockAccountSignInOperation>("no such thing");
        Assert.Equal(AccountSignInOperationError.WrongInformation, Ended(Account.AccountSignIn("", "")).RequestError);

        MockDefaultValueUtil.SetDefaultValue<MockAccountSignInOperation>(0);
        IAccountOperation silent = Account.AccountSignIn("", "");
        Tick(60);
        Assert.Equal(AccountOperationState.Running, silent.State);
        // The time-out ends by the clock and not by frames: sixty ticks leave it running, thirty
        // seconds cancel it.
        Time.Skip(TimeSpan.FromSeconds(30));
        Tick();
        Assert.Equal(AccountOperationError.Cancelled, silent.Error);
        Assert.Equal(2, TakeLog().Length);

        // There are four outcomes, 0 to 3. An index beyond them is still stored and announced, but
        // then nothing can be created.
        MockDefaultValueUtil.SetDefaultValue<MockAccountSignInOperation>(7);
        Assert.Null(MockDefaultValueUtil.Create<MockAccountSignInOperation>());
        MockDefaultValueUtil.ResetAllDefaultValueProviders();
        Assert.Equal(AccountOperationState.Complete, Ended(Account.AccountSignIn("", "")).State);
        // One entry for each choice that was taken; the reset announces none.
        Assert.Equal([1, 0, 7], chosen);
        Assert.Null(MockDefaultValueUtil.Create<string>());
    }
}

/*
 * Lets requests of one parent overlap with those of the next and checks whose tokens and profile
 * remain. An answer is held on a path, the request is sent, another parent signs in or out, and
 * letCome then releases the answer. A late answer may change the tokens as long as no newer
 * sign-in has been answered and nobody has signed out since. The hold has to be set before the
 * request is sent, and the test has to see the request arrive before it sets the path differently.
 */
using DezoStore;
using Server;

namespace Tests.Accounts;

/// <summary>One parent after another on the same device: nothing of the first reaches the second.</summary>
public sealed class ParentsInTurnTests : AccountSession
{
    [Fact]
    public void The_profile_is_that_of_whoever_is_signed_in_now()
    {
        StorePrefs settings = Author.Data<StorePrefs>();
        settings.WebService.ServerUrl = Server.Address;
        // The model is made without arguments and finds the service through these settings, so
        // they have to be in place first.
        new StoredContent([]).PutNamed("DezoStore/StorePrefs_Persistant", settings);
        AccountModel account = new();
        int updates = 0;
        account.OnAccountDataUpdated += () => updates++;
        FetchData(account);
        // With nobody signed in, fetching sends nothing but still tells its listeners once.
        Assert.Equal((1, false, 0), (updates, account.IsUserSignedIn, Server.Requests.Count));

        Ended(account.AccountCreation(Anna, Password));
        FetchData(account);
        // Ten seconds later the profile is still fresh enough, so the count stays at one; after
        // the eleven minutes below it is asked for again.
        Time.Skip(TimeSpan.FromSeconds(10));
        FetchData(account);
        Assert.Equal((Anna, 1), (account.UserEmailAddress, CountRequests("/account", "GET")));

        Ended(account.AccountSignOut());
        Ended(account.AccountCreation(Bert, Password));
        // Until Bert's own profile is fetched there is no address at all, rather than Anna's.
        Assert.Null(account.UserEmailAddress);
        FetchData(account);
        // Four fetches have made four updates, though the service was asked for a profile twice.
        Assert.Equal((Bert, 2, 4), (account.UserEmailAddress, CountRequests("/account", "GET"), updates));
        Time.Skip(TimeSpan.FromMinutes(11));
        FetchData(account);
        Assert.Equal(3, CountRequests("/account", "GET"));
    }

    public static TheoryData<string, Func<AccountWebServerConfig, IAccountOperation>> AnnasRequests => new()
    {
        { "/auth/logout", static service => new AccountSignOutOperation(service) },
        { "/auth/login", static service => new AccountSignInOperation(Anna, Password, service) },
        { "/account", static service => new AccountFetchInfoOperation(service) },
    };

    [Theory]
    [MemberData(nameof(AnnasRequests), DisableDiscoveryEnumeration = true)]
    public void A_late_answer_changes_nothing_for_the_next_parent(string path, Func<AccountWebServerConfig, IAccountOperation> ask)
    {
        // Added on the server directly, since signing up from here would sign Bert in.
        Server.Accounts.Add(Bert, Password);
        SignUp(Anna);
        Server.Switch(path, Answer.Held(out Action letCome));
        IAccountOperation late = ask(Service);
        Until("the service was asked", () => Server.Requests.Last().Path == path);
        // Ends the waiting but not the request: its answer still arrives and sets
        // RequestResponseCode, which is 0 until then.
        late.Cancel();
        // Needed for the row that holds "/auth/login", where Bert's own sign-in would be held as
        // well. The answer held before stays held.
        Server.Switch("/auth/login", null);
        SignIn(Bert);
        (string? access, string? refresh) = (Service.AccessToken, Service.RefreshToken);
        Assert.Equal(0, late.RequestResponseCode);
        letCome();
        Until("the late answer has come", () => late.RequestResponseCode != 0, limit: 60);
        // Gives anything that follows from the answer, such as a renewal, a few frames to show.
        Tick(5);
        Assert.Equal((access, refresh), (Service.AccessToken, Service.RefreshToken));
    }

    [Fact]
    public void A_sign_in_that_was_given_up_still_counts_when_nobody_else_came()
    {
        Server.Accounts.Add(Anna, Password);
        Server.Switch("/auth/login", Answer.Held(out Action letCome));
        AccountSignInOperation late = new(Anna, Password, Service);
        late.Cancel();
        letCome();
        // The state goes from cancelled to complete, because nobody has signed in or out in
        // between.
        Until("the late answer has come", () => late.State == AccountOperationState.Complete, limit: 60);
        Assert.NotNull(Service.AccessToken);
    }

    [Fact]
    public void Whoever_has_signed_out_isnt_signed_in_by_an_answer_from_before()
    {
        Server.Accounts.Add(Anna, Password);
        SignIn(Anna);
        Server.Switch("/auth/login", Answer.Held(out Action letCome));
        AccountSignInOperation late = new(Anna, Password, Service);
        late.Cancel();
        // Signing out after the request was made is what voids its answer: the error stays
        // Cancelled and no tokens come back.
        Ended(new AccountSignOutOperation(Service));
        letCome();
        Until("the late answer has come", () => late.RequestResponseCode != 0, limit: 60);
        Tick(5);
        Assert.Equal((AccountOperationError.Cancelled, null), (late.Error, Service.AccessToken));
    }

    [Fact]
    public void Whoever_has_asked_last_is_signed_in_whichever_answer_comes_first()
    {
        Server.Accounts.Add(Anna, Password);
        Server.Accounts.Add(Bert, Password);
        Server.Switch("/auth/login", Answer.Held(out Action letFirstCome));
        AccountSignInOperation givenUp = new(Anna, Password, Service);
        givenUp.Cancel();
        // The first request must have met its own hold before the path gets the second, or both
        // would wait for the same release.
        Until("the service was asked", () => CountRequests("/auth/login") == 1);
        Server.Switch("/auth/login", Answer.Held(out Action letLastCome));
        AccountSignInOperation last = new(Bert, Password, Service);
        letFirstCome();
        // Anna's answer is taken in for now, as no later one has come; Bert's replaces it below.
        Until("the late answer has come", () => givenUp.State == AccountOperationState.Complete, limit: 60);
        // The tokens that Anna's answer brought must not end the sign-in that is still waiting.
        Assert.True(last.KeepWaiting);
        letLastCome();
        Assert.Equal(AccountOperationState.Complete, Ended(last).State);
        Assert.Equal(Bert, Ended(new AccountFetchInfoOperation(Service)).EmailAddress);
    }

    [Fact]
    public void Whoever_signs_out_with_old_tokens_doesnt_take_the_next_parent_along()
    {
        Server.Accounts.Add(Bert, Password);
        SignUp(Anna);
        Server.Accounts.OutdateAccess();
        Server.Switch("/auth/logout", Answer.Held(out Action letCome));
        AccountSignOutOperation signOut = new(Service);
        Until("the service was asked", () => CountRequests("/auth/logout") == 1);
        SignIn(Bert);
        Assert.True(signOut.KeepWaiting);
        letCome();
        Ended(signOut);
        // A refusal for old tokens usually leads to a renewal and a second try. By now the tokens
        // are Bert's, and either step would use them, so the sign-out ends after its one request.
        Assert.Equal((1, 0), (CountRequests("/auth/logout"), CountRequests("/auth/token")));
        Assert.Equal(Bert, Ended(new AccountFetchInfoOperation(Service)).EmailAddress);
    }

    [Theory]
    [InlineData(200)]
    [InlineData(401)]
    public void New_tokens_that_come_late_are_nobodys(int status)
    {
        Server.Accounts.Add(Bert, Password);
        SignUp(Anna);
        // Has to come before Bert signs in, or his sign-in would be forgotten too. The refusal
        // that follows would normally clear the tokens, and here it must spare Bert's.
        if (status == 401)
            Server.Accounts.ForgetSignIns();
        Server.Switch("/auth/token", Answer.Held(out Action letCome));
        Service.FetchToken();
        Until("the service was asked", () => CountRequests("/auth/token") == 1);
        Assert.True(Service.IsFetchingToken);
        SignIn(Bert);
        (string? access, string? refresh) = (Service.AccessToken, Service.RefreshToken);
        // Nobody waits for it any more, so nobody sees it come.
        Assert.False(Service.IsFetchingToken);
        letCome();
        // The condition is never true, so this is a plain wait of 300 milliseconds in real time;
        // there is no state to poll for the answer's arrival.
        SpinWait.SpinUntil(static () => false, 300);
        Tick(5);
        Assert.Equal((access, refresh), (Service.AccessToken, Service.RefreshToken));
    }

    void FetchData(AccountModel account)
    {
        bool isDone = false;
        // The callback is the sign that fetching is over, whether or not a request was needed.
        account.FetchData(() => isDone = true);
        Until("the account is up to date", () => isDone, limit: 60);
    }
}

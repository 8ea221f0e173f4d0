/*
 * Runs the account operations against a real server on this machine and checks the state, the
 * errors and the tokens that each leaves behind. An operation starts when it is constructed; Ended
 * then lets time pass until it no longer waits. Tokens live in the shared Service, where one
 * operation puts them and the next finds them. Server.Switch sets the answer of one path, and null
 * gives the path back to the server's own accounts. Where an answer is held or never comes,
 * GivenUp moves the clock past the request's time limit.
 */
using DezoStore;
using Server;

namespace Tests.Accounts;

/// <summary>What the game asks of the accounts' web service, with a real one on this machine.</summary>
public sealed class AccountServiceTests : AccountSession
{
    [Fact]
    public void A_parent_signs_in_with_the_right_password_only()
    {
        // Added on the server directly, so the client holds no tokens before the first sign-in.
        Server.Accounts.Add(Anna, Password);
        AccountSignInOperation wrong = Ended(new AccountSignInOperation(Anna, "something else", Service));
        Assert.Equal((AccountOperationError.RequestError, AccountSignInOperationError.WrongInformation), (wrong.Error, wrong.RequestError));
        Assert.Null(Service.AccessToken);

        SignIn(Anna);
        Assert.NotNull(Service.RefreshToken);
        AccountFetchInfoOperation profile = Ended(new AccountFetchInfoOperation(Service));
        Assert.Equal(Anna, profile.EmailAddress);
        // The id that the service reports has to match the one inside the access token, since the
        // client reads it from both.
        Assert.Equal(profile.AccountId, DezoStore.Accounts.Utils.JsonWebTokenUtil.GetAccountId(Service.AccessToken));
    }

    [Fact]
    public void An_account_is_made_once()
    {
        // Quote marks and a backslash break a request body that doesn't escape them; signing in
        // with the same text shows that both requests carry it alike.
        const string quoted = "say \"hello\"\\";
        Assert.Equal(AccountOperationState.Complete, Ended(new AccountCreationOperation(Anna, quoted, Service)).State);
        Assert.Equal(AccountOperationState.Complete, Ended(new AccountSignInOperation(Anna, quoted, Service)).State);
        // The password differs from the one above, yet the address alone decides that the account
        // exists.
        Assert.Equal(AccountCreationOperationError.EmailAlreadyExists, Ended(new ValidatedAccountCreationOperation(Anna, Password, Service)).RequestError);

        // Not passed to Ended: with an empty password the validated operation is over as soon as
        // it is constructed.
        ValidatedAccountCreationOperation nothing = new(Bert, "", Service);
        Assert.Equal((AccountOperationState.Error, AccountOperationError.Unknown), (nothing.State, nothing.Error));
        // The plain operation leaves judging the password to the service, whose message ends up in
        // ErrorResponseText.
        AccountCreationOperation invalid = Ended(new AccountCreationOperation(Bert, "short", Service));
        Assert.Equal((AccountCreationOperationError.InputValidationError, "The password is too short."), (invalid.RequestError, invalid.ErrorResponseText));
    }

    /// <summary>
    /// A 403 means wrong information even with an empty body, while a 422 needs a readable message:
    /// with "&lt;html&gt;" it is a parsing failure. A 200 without tokens fails in the same way.
    /// Here a 401 is Unknown, not AuthorizationFailed as for requests made by somebody who is
    /// signed in.
    /// </summary>
    [Theory]
    [InlineData(200, "<html>", AccountOperationError.ResponseParsingFailed, AccountSignInOperationError.None)]
    [InlineData(200, "{}", AccountOperationError.ResponseParsingFailed, AccountSignInOperationError.None)]
    [InlineData(302, "{}", AccountOperationError.Unknown, AccountSignInOperationError.None)]
    [InlineData(401, "{}", AccountOperationError.Unknown, AccountSignInOperationError.None)]
    [InlineData(403, "", AccountOperationError.RequestError, AccountSignInOperationError.WrongInformation)]
    [InlineData(422, "<html>", AccountOperationError.ResponseParsingFailed, AccountSignInOperationError.None)]
    [InlineData(422, "{\"message\":\"No\"}", AccountOperationError.RequestError, AccountSignInOperationError.InputValidationError)]
    [InlineData(500, "", AccountOperationError.Unknown, AccountSignInOperationError.None)]
    public void Every_answer_to_a_sign_in_has_its_meaning(int status, string answer, AccountOperationError error, AccountSignInOperationError reason)
    {
        Server.Switch("/auth/login", Answer.With(status, answer));
        AccountSignInOperation signIn = Ended(new AccountSignInOperation(Anna, Password, Service));
        Assert.Equal((AccountOperationState.Error, error, reason, status), (signIn.State, signIn.Error, signIn.RequestError, signIn.RequestResponseCode));
        // For 422 with "<html>" the error is ResponseParsingFailed, so the expected text is empty;
        // the row with "No" is the one that expects text.
        Assert.Equal(error == AccountOperationError.RequestError && status == 422 ? "No" : "", signIn.ErrorResponseText);
        Assert.Null(Service.AccessToken);
    }

    [Fact]
    public void Old_tokens_are_renewed_once_for_all_who_wait()
    {
        SignUp(Anna);
        string? before = Service.RefreshToken;
        // Makes the access token stale but leaves the refresh token good, so both operations below
        // need a renewal and can get one.
        Server.Accounts.OutdateAccess();
        AccountFetchInfoOperation profile = new(Service);
        AccountChangeEmailOperation change = new(Service);
        Ended(profile);
        Ended(change);
        Assert.Equal((Anna, AccountOperationState.Complete), (profile.EmailAddress, change.State));
        Assert.StartsWith($"{Server.Address}/account/changeemail/", change.ChangeEmailUrl);
        Assert.NotEqual(before, Service.RefreshToken);
        // Both operations share one renewal. A second one would show here as 2.
        Assert.Equal(1, CountRequests("/auth/token"));
    }

    [Fact]
    public void Tokens_that_cant_be_renewed_are_forgotten_only_when_the_service_says_so()
    {
        SignUp(Anna);
        // Set after SignUp, which posts to the same path and would be refused as well.
        Server.Switch("/account", Answer.With(401));
        Server.Switch("/auth/token", Answer.With(500));
        Assert.Equal(AccountOperationError.AuthorizationFailed, Ended(new AccountFetchInfoOperation(Service)).Error);
        // The profile is asked for before and after the attempt to renew, hence 2. The 500 says
        // nothing about the tokens themselves, so they stay.
        Assert.Equal((2, true), (CountRequests("/account", "GET"), Service.AccessToken is not null));

        // A service that is silent keeps nobody waiting for ever.
        Server.Switch("/auth/token", Answer.Never);
        Assert.Equal(AccountOperationError.Cancelled, GivenUp(new AccountFetchInfoOperation(Service), "/auth/token").Error);
        // The waiting operation has ended, but the renewal runs on by itself; this takes it past
        // its own limit, and the refresh token survives that too.
        Time.Skip(TimeSpan.FromMinutes(10));
        Tick(2);
        Assert.Equal((false, true), (Service.IsFetchingToken, Service.RefreshToken is not null));

        Server.Switch("/auth/token", null);
        // Now the service itself refuses the refresh token, and that is what clears both tokens.
        Server.Accounts.ForgetSignIns();
        Assert.Equal(AccountOperationError.AuthorizationFailed, Ended(new AccountFetchInfoOperation(Service)).Error);
        Assert.Equal((null, null), (Service.AccessToken, Service.RefreshToken));
    }

    [Fact]
    public void New_tokens_are_taken_in_however_late_they_come()
    {
        SignUp(Anna);
        Server.Accounts.OutdateAccess();
        // The answer is kept back until letCome is called, long after the operation that needed it
        // has given up.
        Server.Switch("/auth/token", Answer.Held(out Action letCome));
        Assert.Equal(AccountOperationError.Cancelled, GivenUp(new AccountFetchInfoOperation(Service), "/auth/token").Error);
        letCome();
        Until("the new tokens have come", () => !Service.IsFetchingToken, limit: 60);
        // Nobody has waited for a second try, and the next one needs none.
        Assert.Equal(1, CountRequests("/account", "GET"));
        // Carries the renewed token at once: one more GET makes 2, and the renewals stay at 1.
        Assert.Equal(Anna, Ended(new AccountFetchInfoOperation(Service)).EmailAddress);
        Assert.Equal((2, 1), (CountRequests("/account", "GET"), CountRequests("/auth/token")));
    }

    [Fact]
    public void Tokens_that_no_request_could_carry_arent_taken()
    {
        // In a raw literal the \r\n is a JSON escape, so the parsed token holds a line break,
        // which no header value may contain. The whole answer is refused, not just that token.
        Server.Switch("/auth/login", Answer.With(200, """{"access_token":"a\r\nX-Parent: b","refresh_token":"c"}"""));
        Assert.Equal(AccountOperationError.ResponseParsingFailed, Ended(new AccountSignInOperation(Anna, Password, Service)).Error);
        Assert.Null(Service.AccessToken);
    }

    public static TheoryData<string, Answer?, AccountOperationError> SignOuts => new()
    {
        { "it agrees", null, AccountOperationError.None },
        { "it fails", Answer.With(500), AccountOperationError.Unknown },
        { "it is silent", Answer.Never, AccountOperationError.Cancelled },
        { "it doesn't know who", Answer.With(401), AccountOperationError.AuthorizationFailed },
    };

    /// <summary>
    /// The rows hold Answer objects, so they are read when the test runs and not at discovery; the
    /// first column serves the failure message.
    /// </summary>
    [Theory]
    [MemberData(nameof(SignOuts), DisableDiscoveryEnumeration = true)]
    public void Whoever_signs_out_is_out_whatever_the_service_says(string what, Answer? answer, AccountOperationError error)
    {
        SignUp(Anna);
        Server.Switch("/auth/logout", answer);
        AccountSignOutOperation signOut = new(Service);
        // A silent service would outlast Ended's limit, so that row needs the clock moved on.
        _ = answer == Answer.Never ? GivenUp(signOut, "/auth/logout") : Ended(signOut);
        Assert.True(error == signOut.Error, $"When {what}, it ends with {signOut.Error}.");
        Assert.Equal((null, null), (Service.AccessToken, Service.RefreshToken));
    }

    [Fact]
    public void Without_a_network_signing_out_sends_nothing()
    {
        SignUp(Anna);
        DeviceProfile.Current.Network = NetworkKind.None;
        AccountSignOutOperation signOut = new(Service);
        // Read without waiting: offline, signing out is complete on construction and drops the
        // tokens without an error.
        Assert.Equal((AccountOperationState.Complete, null, 0), (signOut.State, Service.RefreshToken, CountRequests("/auth/logout")));
    }

    [Fact]
    public void A_message_to_the_support_carries_a_report()
    {
        // The spaces and the line break around the values are there to be trimmed; the third value
        // is empty on purpose.
        Assert.Equal(AccountOperationState.Complete, Ended(new AccountContactUsOperation($" {Anna} ", "Other", "", " Hello \n", Service)).State);
        string sent = Server.Requests.Last().Text;
        Assert.Contains("name=devicelog.json; filename=devicelog.json", sent);
        // In a multipart body a blank line parts a field's headers from its value, so this matches
        // the whole trimmed message.
        Assert.Contains("\r\n\r\nHello\r\n", sent);
        Assert.DoesNotContain("name=name", sent);
    }

    [Fact]
    public void Whoever_has_forgotten_the_password_gets_a_letter()
    {
        // No account was added for Anna here, so completing doesn't show that an address has one.
        Assert.Equal(AccountOperationState.Complete, Ended(new AccountResetPasswordOperation(Anna, Service)).State);
        Assert.Equal(AccountOperationError.Unknown, Ended(new AccountResetPasswordOperation("nobody", Service)).Error);
    }
}

/*
 * Checks that a sign-out ends the session on the device whatever the service answers, and that the
 * page asking whose account it is tells only choices that have an action. Both tests start a
 * coordinator, give it actions that record what happens, and compare this with the events told.
 */
using DezoStore;

namespace Tests.Accounts;

public sealed class SigningOutTests : AccountPages
{
    [Theory]
    [InlineData("right", "Action=Success")]
    [InlineData("offline", "Action=Success")]
    [InlineData("401", "Action=Success")]
    [InlineData("500", """Action=Error, Error=Unknown, Request Error Url=/auth/logout, Request Error Code=500, Request Result={"message":"The service says no."}""")]
    public void Nobody_is_signed_in_afterwards_whatever_the_service_says(string answer, string told)
    {
        Ended(Account.AccountSignIn(Anna, Password));
        Assert.True(Account.IsUserSignedIn);
        // Switched only after the sign-in, which uses the same service and would fail as well.
        Switch("/auth", answer);
        string? seen = null;
        // The events are taken inside the action, which proves that the result is told before the
        // flow completes.
        Start<AccountSignOutCoordinator>(flow => flow.CompleteAction = () => seen = TakeEvents());
        Assert.Equal((false, nameof(ActivityIndicatorSigningOutView), $"Account Sign Out Result: {told}"), (Account.IsUserSignedIn, Page, seen));
    }

    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "Account Single Sign-on Confirmation Result: Action=")]
    public void The_question_whose_account_it_is_tells_only_answers_that_lead_somewhere(bool leadsSomewhere, string told)
    {
        List<string> answers = [];
        Start<AccountSingleSignOnConfirmationCoordinator>(flow =>
        {
            flow.AccountEmailAddress = "bert@example.org";
            if (leadsSomewhere)
            {
                flow.BackAction = () => answers.Add("Back");
                flow.ContinueAction = () => answers.Add("Continue");
                flow.DifferentAccountAction = () => answers.Add("Use Different Account");
            }
        });
        Assert.Contains("bert@example.org", Message.BodyText!.Text);
        Press(Message.PrimaryButton);
        Press(Message.SecondaryButton);
        Press(Message.BackButton);
        Assert.Equal(leadsSomewhere ? ["Continue", "Use Different Account", "Back"] : [], answers);
        // The comparison is exact: without actions the list is empty, the expected text is "" and
        // the three presses must have told nothing.
        Assert.Equal(string.Join('\n', answers.Select(answer => told + answer)), TakeEvents());
    }
}

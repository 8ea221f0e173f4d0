/*
 * Walks through the pages for a forgotten password and checks the page, the event and where
 * closing the message leads. The flow starts with an address that may be known already: a valid
 * one is sent at once, otherwise the form asks for one. BackAction counts in m_Left how often the
 * flow was left.
 */
using DezoStore;

namespace Tests.Accounts;

public sealed class ForgottenPasswordTests : AccountPages
{
    const string Told = "Account Reset Password Result: Action=", Url = "Request Error Url=/account/forgotpassword, Request Error Code=";
    int m_Left;

    AccountForgotPasswordView Form => Layer.Find<AccountForgotPasswordView>()!;

    /// <summary>
    /// The last column is the page after the message is closed, and "" means that the flow is left.
    /// In the row with "anna@" the known address is no valid one, so the form is shown; yet closing
    /// the failure leaves the flow, as with any address that came along.
    /// </summary>
    [Theory]
    [InlineData("", "", "right", nameof(ErrorAccountMissingEmailView), "", nameof(AccountForgotPasswordView))]
    [InlineData("", "anna@", "right", nameof(ErrorAccountInvalidEmailView), "", nameof(AccountForgotPasswordView))]
    [InlineData("", Anna, "right", nameof(AccountCheckEmailView), "Success", "")]
    [InlineData("", Anna, "offline", nameof(ErrorNoInternetRetryView), "ErrorScreen, Error=No Internet", nameof(AccountForgotPasswordView))]
    [InlineData("", Anna, "500", nameof(ErrorTroubleConnectingView), $"ErrorScreen, Error=Unknown, {Url}500", nameof(AccountForgotPasswordView))]
    [InlineData("", Anna, "401", nameof(ErrorTroubleConnectingView), $"ErrorScreen, Error=AuthorizationFailed, {Url}401", nameof(AccountForgotPasswordView))]
    // With an address that came along, nobody sees the form.
    [InlineData(Anna, null, "right", nameof(AccountCheckEmailView), "Success", "")]
    [InlineData(Anna, null, "500", nameof(ErrorTroubleConnectingView), $"ErrorScreen, Error=Unknown, {Url}500", "")]
    [InlineData("anna@", Anna, "500", nameof(ErrorTroubleConnectingView), $"ErrorScreen, Error=Unknown, {Url}500", "")]
    public void Each_outcome_has_its_page_its_event_and_its_way_back(string known, string? typed, string answer, string page, string told, string back)
    {
        Switch("/account/forgotpassword", answer);
        Start<AccountForgotPasswordCoordinator>(flow => (flow.PrefilledEmailAddress, flow.BackAction) = (known, () => m_Left++));
        if (typed is not null)
        {
            // Even "anna@" isn't filled in; the form starts empty.
            Assert.Equal("", Form.Email);
            Form.EmailInput!.InputField!.Text = typed;
            Press(Form.ResetPasswordButton);
        }
        Assert.Equal(page, Page);
        Assert.StartsWith(told == "" ? "" : Told + told, TakeEvents());
        if (page == nameof(AccountCheckEmailView))
            Assert.Contains(Anna, Message.BodyText!.Text);
        Press(Message.CloseButton ?? Message.BackButton);
        // BackAction only counts here, so when the flow is left the message stays on show: (page,
        // 1).
        Assert.Equal(back == "" ? (page, 1) : (back, 0), (Page, m_Left));
    }

    [Fact]
    public void Another_try_goes_to_the_same_address()
    {
        Switch("/account/forgotpassword", "500");
        Start<AccountForgotPasswordCoordinator>(flow => flow.PrefilledEmailAddress = Anna);
        // Starting the flow has already sent the request and met the 500, so this is the answer to
        // the second try.
        Switch("/account/forgotpassword", "right");
        Press(Message.PrimaryButton);
        Assert.Equal(nameof(AccountCheckEmailView), Page);
        Assert.All(Server.Requests, static request => Assert.Contains(Anna, request.Text));
    }
}

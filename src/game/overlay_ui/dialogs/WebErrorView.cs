using System.Collections;
using DezoLocalization;

namespace DezoStore;

/// <summary>Says what the web service has answered.</summary>
[ReferenceableView]
public sealed class WebErrorView : ActionView
{
    /// <summary>Stand-ins for what the service says, for pictures of the dialog. Nothing is sent for them.</summary>
    static readonly string[] s_Examples = ["The password is too short.", "This is no email address.", "There is no such account."];

    const int LongestMessage = 300;

    public string? ErrorMessageText { get; set; }

    public override int NumberOfPages => 3;

    public override IEnumerator ShowPage(int pageIndex)
    {
        if (pageIndex >= 0 && pageIndex < s_Examples.Length)
            ErrorMessageText = s_Examples[pageIndex];
        Repaint();
        yield break;
    }

    /// <summary>Shows the answer as it came, whatever marks it has, and no longer than the dialog can show.</summary>
    public override void SetBodyText(string text)
    {
        if (BodyText is not { } body)
            return;
        body.Settings = body.Settings with { ReadsMarks = false };
        body.Text = Excerpt.Of(text, LongestMessage);
    }

    protected override string? GetBodyText() => ErrorMessageText;
}

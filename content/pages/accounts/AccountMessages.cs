using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages.Accounts;

/// <summary>Pages that tell or ask one thing about the account. Each has a picture, a text, and one or two ways on.</summary>
sealed class AccountMessages : IContent
{
    /// <summary>The signs in the upper corners of a message: those that its flow gives a meaning.</summary>
    [Flags]
    public enum Ways { None = 0, Back = 1, Close = 2 }

    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountSignOutConfirmView>(bench, (page, _) =>
        {
            ActionViewBase parts = Build(bench, page, "icon-goodbye", Ways.Close, hasSecondary: true);
            parts.TitleText!.Says(bench, "AccountSignOutConfirmView.Title.Text");
            parts.SecondaryButtonText!.Says(bench, "AccountSignOutConfirmView.SecondaryButton.Text");
        });
        Add<AccountTroubleConnectingFullscreenErrorView>(bench, "icon-offline", Ways.Back, hasSecondary: true);
        PageLayer.AddView<AccountSingleSignOnConfirmationView>(bench, (page, view) =>
        {
            ActionViewBase parts = Build(bench, page, "icon-account", Ways.Back, hasSecondary: true);
            AccountFormViewBase form = Author.Add<AccountFormViewBase>(page);
            form.PrimaryVerticalLayoutGroup = parts.BodyText!.Transform.Parent;
        });
    }

    public static void Add<T>(Workbench bench, string icon, Ways ways = Ways.None, bool hasSecondary = false) where T : ActionView, new() =>
        PageLayer.AddView<T>(bench, (page, _) => Build(bench, page, icon, ways, hasSecondary));

    public static ActionViewBase Build(Workbench bench, SceneObject page, string icon, Ways ways = Ways.None, bool hasSecondary = false, bool hasPrimary = true)
    {
        PageViews.Open(page, AnimatedViewBase.TransitionType.Slide);
        PageCard card = PageCards.AddPage(bench, page, AccountFormPage.Width, hasBack: ways.HasFlag(Ways.Back), hasClose: ways.HasFlag(Ways.Close));
        ActionViewBase parts = Author.Add<ActionViewBase>(page);
        parts.TitleText = card.Title;
        parts.BackButton = card.Back;
        parts.CloseButton = card.Close;
        parts.BodyTextHighlightColor = PageArt.Sea;
        SceneObject sign = Author.Object("icon", card.Body);
        Author.Add<LayoutElement>(sign).MinHeight = 116;
        PageArt.Add(bench, sign, icon, new(108, 108));
        parts.BodyText = PageTexts.AddText(card.Body).Align(TextAlignment.MiddleCenter);
        if (!hasPrimary)
            return parts;
        PageCards.AddGap(card.Body, 4);
        parts.PrimaryButton = PageButtons.AddMain(bench, card.Body);
        parts.PrimaryButtonText = parts.PrimaryButton.FindBelow<Label>();
        if (hasSecondary)
        {
            parts.SecondaryButton = PageButtons.AddQuiet(bench, card.Body);
            parts.SecondaryButtonText = parts.SecondaryButton.FindBelow<Label>();
        }
        return parts;
    }
}

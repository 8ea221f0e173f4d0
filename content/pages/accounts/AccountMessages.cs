using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages.Accounts;

/// <summary>Pages that tell or ask one thing about the account. Each has a picture, a text, and one or two ways on.</summary>
sealed class AccountMessages : IContent
{
    /// <summary>The signs in its upper corners. Only those that its flow gives a meaning.</summary>
    [Flags]
    enum Ways { None = 0, Back = 1, Close = 2 }

    public void AddTo(Workbench bench)
    {
        // A line for each: Add<AccountAlreadyExistsView>(bench, "icon-account", Ways.Back, hasSecondary: true);
    }

    static void Add<T>(Workbench bench, string icon, Ways ways, bool hasSecondary = false) where T : ActionView, new() => Layer.AddView<T>(bench, (page, _) =>
    {
        PageViews.Animate(page, AnimatedViewBase.TransitionType.Slide);
        PageCard card = PageCards.AddPage(bench, page, 660, hasBack: ways.HasFlag(Ways.Back), hasClose: ways.HasFlag(Ways.Close));
        ActionViewBase parts = Author.Add<ActionViewBase>(page);
        (parts.TitleText, parts.BackButton, parts.CloseButton, parts.BodyTextHighlightColor) = (card.Title, card.Back, card.Close, PageArt.Sea);
        SceneObject sign = Author.Object("icon", card.Body);
        Author.Add<LayoutElement>(sign).MinHeight = 116;
        PageArt.Add(bench, sign, icon, new(108, 108));
        parts.BodyText = PageTexts.AddText(card.Body).Align(TextAlignment.MiddleCenter);
        PageCards.AddGap(card.Body, 4);
        parts.PrimaryButton = PageButtons.AddMain(bench, card.Body);
        parts.PrimaryButtonText = parts.PrimaryButton.FindBelow<Label>();
        if (!hasSecondary)
            return;
        parts.SecondaryButton = PageButtons.AddQuiet(bench, card.Body);
        parts.SecondaryButtonText = parts.SecondaryButton.FindBelow<Label>();
    });
}

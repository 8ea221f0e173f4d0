using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>Questions and messages. They pop up in the middle, and a touch beside them closes them.</summary>
sealed class Dialogs : IContent
{
    const float Width = 560;

    /// <summary>The colour of words that matter.</summary>
    static readonly Color s_Stressed = PageArt.Sea;

    public void AddTo(Workbench bench)
    {
        AddMessage<ErrorAccountCreationMissingPasswordView>(bench, "icon-key");
        AddMessage<ErrorAccountInvalidEmailView>(bench, "icon-letter");
        AddMessage<ErrorAccountMissingEmailView>(bench, "icon-letter");
        AddMessage<ErrorAccountSignInMissingPasswordView>(bench, "icon-key");
        AddMessage<ErrorAccountWrongCredentialsView>(bench, "icon-key");
        AddMessage<ErrorContactUsMissingDescriptionView>(bench, "icon-question");
        AddMessage<ErrorContactUsMissingQuestionView>(bench, "icon-question");
        AddMessage<ErrorGenericView>(bench, "icon-wrong");
        AddMessage<ErrorNoInternetView>(bench, "icon-offline");
        AddMessage<WebErrorView>(bench, "icon-wrong");
        AddQuestion<ErrorContactUsView>(bench, "icon-letter", hasTitle: false);
        AddQuestion<ErrorNoInternetRetryView>(bench, "icon-offline", hasTitle: false);
        AddQuestion<ErrorTroubleConnectingView>(bench, "icon-offline", hasTitle: false);
        AddQuestion<AppUpdateView>(bench, "icon-well", hasTitle: true);
        AddQuestion<SocialShareView>(bench, "icon-letter", hasTitle: true);
        PageLayer.AddView<ErrorAccountPolicyAndTermsView>(bench, (page, view) => BuildPolicy(bench, page, view));
        AddWaiting<ActivityIndicatorView>(bench);
        AddWaiting<ActivityIndicatorConnectingView>(bench);
        AddWaiting<ActivityIndicatorSigningOutView>(bench);
    }

    static void AddMessage<T>(Workbench bench, string icon) where T : ActionView, new() => PageLayer.AddView<T>(bench, (page, _) => Build(bench, page, icon));

    static void AddQuestion<T>(Workbench bench, string icon, bool hasTitle) where T : ActionView, new() => PageLayer.AddView<T>(bench, (page, _) =>
    {
        (ActionViewBase parts, SceneObject body) = Build(bench, page, icon, hasTitle);
        AddPrimary(bench, body, parts);
    });

    static void BuildPolicy(Workbench bench, SceneObject page, ErrorAccountPolicyAndTermsView view)
    {
        (ActionViewBase parts, SceneObject body) = Build(bench, page, "icon-account");
        parts.BodyText!.Says(bench, "ErrorAccountPolicyAndTermsView.Body.Text", s_Stressed);
        AddPrimary(bench, body, parts);
        parts.PrimaryButtonText!.Says(bench, "ErrorAccountPolicyAndTermsView.PrimaryButton.Text");
        view.PrivacyButton = AddLink("ErrorAccountPolicyAndTermsView.PrivacyButton.Text");
        view.TermsButton = AddLink("ErrorAccountPolicyAndTermsView.TermsButton.Text");

        Button AddLink(string key)
        {
            Button link = PageButtons.AddLink(bench, body);
            link.FindBelow<Label>()!.Says(bench, key);
            return link;
        }
    }

    static (ActionViewBase Parts, SceneObject Body) Build(Workbench bench, SceneObject page, string icon, bool hasTitle = false)
    {
        PageViews.Open(page, AnimatedViewBase.TransitionType.Pop);
        ActionViewBase parts = Author.Add<ActionViewBase>(page);
        parts.BodyTextHighlightColor = s_Stressed;
        SceneObject around = Author.Object("around", page);
        around.Transform.Stretch();
        Author.Add<TouchShield>(around);
        parts.OverlayCloseButton = Author.Add<Button>(around);
        parts.OverlayCloseButton.TakesFocus = false;

        (SceneObject card, SceneObject body, _, _, _) = PageCards.AddQuestion(bench, page, Width);
        // The way out reaches over its corner.
        card.Find<FitsIntoPage>()!.m_Margin = 40;
        SceneObject sign = Author.Object("icon", body);
        Author.Add<LayoutElement>(sign).MinHeight = 108;
        PageArt.Add(bench, sign, icon, new(100, 100));
        if (hasTitle)
            parts.TitleText = PageTexts.AddHeading(body).Align(TextAlignment.MiddleCenter);
        parts.BodyText = PageTexts.AddText(body).Align(TextAlignment.MiddleCenter);
        parts.CloseButton = PageButtons.AddRound(bench, card, "close");
        Author.Add<LayoutElement>(parts.CloseButton.SceneObject).IsIgnored = true;
        parts.CloseButton.Transform.AnchorMin = parts.CloseButton.Transform.AnchorMax = Vector2.One;
        parts.CloseButton.Transform.AnchoredPosition = new(-14, -14);
        return (parts, body);
    }

    static void AddPrimary(Workbench bench, SceneObject body, ActionViewBase parts)
    {
        PageCards.AddGap(body, 4);
        parts.PrimaryButton = PageButtons.AddMain(bench, body);
        parts.PrimaryButtonText = parts.PrimaryButton.FindBelow<Label>();
    }

    /// <summary>Adds a page for waiting: a row of dots, and a word above them where there is one to say.</summary>
    static void AddWaiting<T>(Workbench bench) where T : ActivityIndicatorView, new() => PageLayer.AddView<T>(bench, (page, _) =>
    {
        PageViews.Animate(page, AnimatedViewBase.TransitionType.Fade);
        SceneObject body = PageCards.AddHint(bench, page, 400).Body;
        Author.Add<ActivityIndicatorViewBase>(page).TitleText = PageTexts.AddHeading(body).Align(TextAlignment.MiddleCenter);
        AddDots(bench, body);
    });

    /// <summary>Adds a row of dots that light up in turn: so many that each does it no more than three times a second.</summary>
    public static SceneObject AddDots(Workbench bench, SceneObject body)
    {
        const float distance = 36;
        string[] colors = ["#CC4B30", "#CF6A28", "#E0A92E", "#4F8554", "#2C7778", "#7B5A86", "#B65C74", "#9C6B47"];
        SceneObject row = Author.Object("dots", body);
        Author.Add<LayoutElement>(row).MinHeight = 56;
        ActivityIndicator indicator = Author.Add<ActivityIndicator>(row);
        (indicator.InactiveColor, indicator.ActivateColors) = (Color.Parse("#DDD3BF"), [.. colors.Select(Color.Parse)]);
        indicator.Dots = new Graphic[colors.Length];
        for (int i = 0; i < colors.Length; i++)
        {
            MeshImage dot = PageArt.Add(bench, row, "busy-dot-rest", new(24, 24));
            dot.Transform.AnchoredPosition = new((i - (colors.Length - 1) / 2f) * distance, 0);
            dot.IsOneColor = true;
            indicator.Dots[i] = dot;
        }
        return row;
    }
}

using Content.Edition;
using DezoLocalization;
using DezoStore;
using DezoUI;
using Packer;
using Stagehand.UI;

namespace Content.Pages.Accounts;

/// <summary>The first page of all: the name of the game, a large button, and a small one.</summary>
sealed class GettingStartedPages : IContent
{
    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountGettingStartedView>(bench, (page, view) => Build(bench, page, view, isAsking: true));
        // Here the small button goes on without signing in, so there is nothing to ask before it.
        PageLayer.AddView<AccountKnownUserGettingStartedView>(bench, (page, view) => Build(bench, page, view, isAsking: false));
    }

    static void Build(Workbench bench, SceneObject page, AccountGettingStartedView view, bool isAsking)
    {
        PageViews.Open(page, AnimatedViewBase.TransitionType.Fade);
        SceneObject body = PageCards.AddQuestion(bench, page, AccountFormPage.Width).Body;
        SceneObject title = Author.Object("title", body);
        MeshGraphic name = view.LocalizedTitleMeshGraphic = Author.Add<MeshGraphic>(title);
        name.ScaleMode = MeshGraphicScaleMode.AspectFit;
        name.AlignMode = MeshGraphicAlignMode.MiddleCenter;
        name.IsTouchable = false;
        name.Color = PageArt.Brick;
        view.LocalizedTitleMeshReference = Author.Asset<LocalizedMeshReference>(TitlePage.Name);
        Author.Add<LayoutElement>(title).MinHeight = 150;
        PageCards.AddGap(body, 12);
        view.GetStartedButton = PageButtons.AddMain(bench, body);
        view.GetStartedButtonText = view.GetStartedButton.FindBelow<Label>();
        SceneObject members = AccountFormPage.AddSentence(body);
        if (isAsking)
            view.AlreadyHaveAnAccountText = PageTexts.AddSmall(members);
        view.AlreadyHaveAnAccountButton = PageButtons.AddLink(bench, members);
        view.AlreadyHaveAnAccountSignInText = view.AlreadyHaveAnAccountButton.FindBelow<Label>();
    }
}

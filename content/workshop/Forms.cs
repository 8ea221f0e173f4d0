using Content.App;
using Content.Pages;
using DezoApp.Pastimes;
using Packer;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>What pages are made of, for whoever works on how they look and feel: <c>./play --scene forms</c>.</summary>
sealed class Forms : IContent
{
    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Forms.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("forms");
        Author.Add<PastimeSceneController>(scene);
        StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject page = Author.Object("page", scene);
        Author.Add<Canvas>(page);
        Author.Add<CanvasScaler>(page);
        PageCard card = PageCards.AddPage(bench, page, 640, "Sign in");
        PageFields.AddField(bench, card.Body, "email address");
        PageFields.AddField(bench, card.Body, "password");
        PageFields.AddDropDown(bench, card.Body).SetOptions([new("One"), new("Two"), new("Three")]);
        PageFields.AddTickBox(bench, card.Body, "Stay signed in");
        PageButtons.AddMain(bench, card.Body, "Sign in");
        SceneObject row = PageCards.AddRow(card.Body);
        PageButtons.AddQuiet(bench, row, "Create an account");
        PageButtons.AddQuiet(bench, row, "Not now").IsInteractable = false;
        PageButtons.AddLink(bench, card.Body, "Forgot your password?");
        return scene;
    }
}

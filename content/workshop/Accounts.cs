using Content.App;
using Content.Pages;
using DezoApp.Pastimes;
using Packer;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>A button for everything that parents can do with an account, and one for each way the service may answer: <c>./play --scene accounts</c>.</summary>
sealed class Accounts : IContent
{
    /// <summary>The names of the buttons for what parents can do, row by row. Screens that are held upright have no room for more than four side by side.</summary>
    static readonly string[][] s_Flows =
    [
        ["sign in", "sign out", "sign out?", "is it you?"], ["create", "complete", "forgot", "contact"], ["get started", "known", "update", "delete"],
    ];

    static readonly string[][] s_Answers = [["right", "slow", "never", "gone"], ["offline", "rubbish", "401", "403"], ["409", "422", "500"]];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Accounts.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("accounts");
        Author.Add<PastimeSceneController>(scene);
        // Among what the scene's camera sees: a canvas over the screen would cover the pages, too.
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = Author.Object("menu", camera.SceneObject);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Camera, camera);
        Author.Add<CanvasScaler>(sheet);
        SceneObject rows = Author.Object("rows", sheet);
        rows.Transform.Stretch(24);
        VerticalGroup column = Author.Add<VerticalGroup>(rows);
        column.Spacing = 14;
        column.FillsWidth = true;
        column.Alignment = TextAlignment.MiddleCenter;
        foreach (string[] flows in s_Flows)
            AddRow(rows, flows, PageButtons.AddMain);
        PageTexts.AddText(rows, "service").Align(TextAlignment.MiddleCenter).Name = "service";
        foreach (string[] answers in s_Answers)
            AddRow(rows, answers, PageButtons.AddQuiet);
        return scene;

        void AddRow(SceneObject parent, string[] names, Func<Workbench, SceneObject, string, Button> add)
        {
            SceneObject row = PageCards.AddRow(parent);
            foreach (string name in names)
                add(bench, row, name).Name = name;
        }
    }
}

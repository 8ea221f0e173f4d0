using Content.App;
using Content.Pages;
using DezoApp.Pastimes;
using DezoApp.Project;
using Packer;
using Packer.Art;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>
/// Titles that don't come with the game: how each gets here, and what can go wrong on its way: <c>./play --scene titles</c>. It is a
/// project of its own, so the way home from a title leads back to this page.
/// </summary>
sealed class Titles : IContent
{
    // The page is always there, like the title of the game.
    const string Folder = "content/titles", Page = $"{Folder}/Titles.scene";

    static readonly (string Title, string Guest)[] s_Titles = [("treehouse", "bear"), ("swing", "hedgehog")];
    static readonly string[] s_Switches = ["network", "disk", "server"];

    public void AddTo(Workbench bench)
    {
        bench.Data($"{Folder}/{AssetPath.NamedFolder}/Titles/{nameof(ProjectInfo)}.asset", () => Shell.Describe(bench, [.. s_Titles.Select(static title => title.Title)], Page));
        bench.Scene(Page, () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("titles");
        Author.Add<PastimeSceneController>(scene);
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = Author.Object("page", camera.SceneObject);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Camera, camera);
        Author.Add<CanvasScaler>(sheet);
        for (int i = 0; i < s_Titles.Length; i++)
        {
            SceneObject column = Author.Object("column", sheet);
            (column.Transform.AnchorMin, column.Transform.AnchorMax) = (new((float)i / s_Titles.Length, 0.16f), new((i + 1f) / s_Titles.Length, 1));
            (column.Transform.OffsetMin, column.Transform.OffsetMax) = (default, default);
            AddCard(bench, column, s_Titles[i].Title, bench.Drawing("characters")[s_Titles[i].Guest]);
        }
        SceneObject row = PageCards.AddRow(sheet);
        (row.Transform.AnchorMin, row.Transform.AnchorMax) = (default, new(1, 0));
        (row.Transform.OffsetMin, row.Transform.OffsetMax) = (new(40, 32), new(-40, 32 + PageButtons.Height));
        foreach (string name in s_Switches)
            PageButtons.AddQuiet(bench, row, name).Name = name;
        return scene;
    }

    /// <summary>Adds the card of a title. What the page tells of the title, and what it asks for, is found by the names.</summary>
    static void AddCard(Workbench bench, SceneObject column, string title, ArtPart guest)
    {
        PageCard card = PageCards.AddQuestion(bench, column, 1040 / s_Titles.Length);
        card.Card.Name = title;
        SceneObject picture = Author.Object("guest", card.Body);
        LayoutElement room = Author.Add<LayoutElement>(picture);
        (room.MinHeight, room.PreferredHeight) = (200, 200);
        SceneObject drawn = Author.Object("drawn", picture);
        // It stands on the lower edge.
        drawn.Transform.Size = new(200);
        drawn.Transform.AnchorMin = new(0.5f, 0);
        drawn.Transform.AnchorMax = new(0.5f, 0);
        drawn.Transform.AnchoredPosition = new(0, 12);
        MeshImage image = Author.Add<MeshImage>(drawn);
        (image.Drawing, image.DrawnSize) = (bench.Whole(guest), new(370));
        PageTexts.AddHeading(card.Body, title).Align(TextAlignment.MiddleCenter);
        PageTexts.AddText(card.Body, "").Align(TextAlignment.MiddleCenter).Name = "state";
        MeshImage track = PageArt.Show(bench, Author.Object("track", card.Body), "progress-track");
        LayoutElement height = Author.Add<LayoutElement>(track.SceneObject);
        (height.MinHeight, height.PreferredHeight) = (26, 26);
        PageArt.Add(bench, track.SceneObject, "progress-fill").Name = "progress";
        PageButtons.AddMain(bench, card.Body).Name = "main";
        PageButtons.AddQuiet(bench, card.Body, "forget").Name = "forget";
    }
}

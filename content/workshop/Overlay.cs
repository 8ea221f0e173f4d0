/*
 * Builds a stage with a floor and five toys, then lays a menu of buttons over it. The stage owns
 * the root and the camera: the toys, the sounds and the menu all hang on what it provides, and
 * finishing it yields the scene, so that has to be the last step.
 */
using Content.Pages;
using Content.Playset;
using DezoApp;
using DezoPlayset.Sockets;
using Packer;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>A few toys and, above them, a button for each page that can open over them: <c>./play --scene overlay</c>.</summary>
sealed class Overlay : IContent
{
    /// <summary>
    /// Each inner array is a row of buttons. A name is passed on when its button is made and also
    /// becomes the name of the object.
    /// </summary>
    static readonly string[][] s_Pages = [["update", "share", "gate"], ["message", "waiting"]];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Overlay.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = new("toys", 12.8f);
        stage.Camera.Background = Color.Parse("#BFE3E6");
        Author.Add<ViewFit>(stage.Camera.SceneObject);
        Toys toys = new(bench, stage, new Sounds(stage.Root));
        Socket floor = stage.AddGround("floor", new(-8, -3.2f), new(8, -3.2f));
        string[] names = ["ball", "drum", "crate", "hat-straw", "barrel"];
        // The middle toy stands at 0 and the others 2 apart: the five are at -4, -2, 0, 2 and 4,
        // well within the floor, which runs from -8 to 8.
        for (int i = 0; i < names.Length; i++)
            toys.Add(names[i], floor, (i - 2) * 2);
        AddMenu(bench, stage.Camera);
        return stage.Finish();
    }

    /// <summary>Adds the buttons among what the scene's camera sees: a canvas over the screen would cover the pages, too.</summary>
    static void AddMenu(Workbench bench, Camera camera)
    {
        SceneObject menu = Author.Object("menu", camera.SceneObject);
        Canvas canvas = Author.Add<Canvas>(menu);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Camera, camera);
        Author.Add<CanvasScaler>(menu);
        // The rows are tied to the top edge over the full width: 24 free at the sides, and from 24
        // to 184 below the top, which leaves a height of 160.
        SceneObject rows = Author.Object("pages", menu);
        (rows.Transform.AnchorMin, rows.Transform.AnchorMax) = (new(0, 1), Vector2.One);
        (rows.Transform.OffsetMin, rows.Transform.OffsetMax) = (new(24, -184), new(-24, -24));
        VerticalGroup column = Author.Add<VerticalGroup>(rows);
        (column.Spacing, column.FillsWidth) = (12, true);
        foreach (string[] pages in s_Pages)
        {
            SceneObject row = PageCards.AddRow(rows);
            foreach (string page in pages)
                PageButtons.AddQuiet(bench, row, page).Name = page;
        }
    }
}

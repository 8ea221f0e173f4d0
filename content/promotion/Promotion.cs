/*
 * Registers two templates with the bench: the controller with its helpers and the tile, and the
 * page that Page builds. Both are handed over as functions, so the bench decides when a tree is
 * made. Build sets up the controller's tree and puts the tile far away from everything else;
 * BuildTile gives the tile its own artboard, camera and button, and HangPicture hangs the drawn
 * photograph on that button.
 */
using Content.App;
using DezoApp;
using DezoBiz;
using DezoLayout;
using Packer;
using Packer.Art;

namespace Content.Promotion;

/// <summary>What speaks of other titles on the title scene: the tile in its upper right corner, and who asks for it.</summary>
sealed class Promotion : IContent
{
    public const string Named = $"content/promotion/{AssetPath.NamedFolder}";

    /// <summary>Where the tile is: no scene's camera sees it there, since nothing else is there.</summary>
    static readonly Vector3 s_Place = new(0, 5000, 0);

    public void AddTo(Workbench bench)
    {
        bench.Template($"{Named}/{Controller.InstanceResourcePath}.template", () => Build(bench));
        bench.Template($"{Named}/DezoBiz/{nameof(PromoPage)}.template", () => Page.Build(bench));
    }

    static SceneObject Build(Workbench bench)
    {
        // The root is named by the same constant as its template in AddTo, so the two change
        // together.
        SceneObject root = Author.Object(Controller.InstanceResourcePath);
        Author.Add<Controller>(root);
        Author.Add<Analytics>(Author.Object("analytics", root));
        Author.Add<Native>(Author.Object("native", root));
        Author.Add<Service>(Author.Object("service", root));
        SceneObject promo = Author.Object("promo", root);
        promo.Transform.LocalPosition = s_Place;
        Author.Add<Promo>(promo);
        BuildTile(bench, Author.Object("tile", promo));
        return root;
    }

    static void BuildTile(Workbench bench, SceneObject tile)
    {
        DezoBiz.Content content = Author.Add<DezoBiz.Content>(tile);
        (content.AnimationDirection, content.AnimationDuration) = (ContentAnimationDirection.Left, 0.7f);
        // The tile starts switched off, though all that belongs to it is still built below.
        tile.IsActive = false;

        SceneObject board = Author.Object("artboard", tile);
        Artboard artboard = Author.Add<Artboard>(board);
        artboard.BackgroundOpaque = false;
        artboard.CameraDepth = 10;
        artboard.Layer = 29;
        SceneObject eye = Author.Object("camera", board);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Author.Add<Camera>(eye);

        SceneObject share = Author.Object("share", board);
        Author.Add<ScreenShare>(share);
        SceneObject place = Author.Object("button", share);
        Align align = Author.Add<Align>(place);
        // Not by what is seen: it swings.
        align.Mode = AlignMode.TopRight;
        align.UseRendererBounds = false;
        // With the renderer bounds left out, these fixed numbers stand for the size of the tile.
        // They don't follow the drawing, so a larger picture or another unitsPerDrawing needs new
        // ones.
        align.Extents = new(104, 116);
        align.Padding = new(10, 6);
        Author.Add<Scale>(place);
        Author.Add<Button>(place);
        Author.Add<TouchAnswer>(place).Voices = StageSet.Takes("page");
        HangPicture(bench, place);
    }

    /// <summary>Adds the picture of the other title as a photograph that hangs from its tape.</summary>
    static void HangPicture(Workbench bench, SceneObject place)
    {
        const float unitsPerDrawing = 100;
        ArtPart drawn = bench.Drawing("pages")["offer-tile"];
        SceneObject hanging = Author.Object("hanging", place);
        hanging.Transform.LocalScale = new(unitsPerDrawing);
        // The tape has to be a direct part of the tile's drawing: parts inside other parts are not
        // searched.
        Vector2 tape = Array.Find([.. drawn.Parts], static part => part.Name == "offer-tile-tape")!.Position;
        // The swing turns about the tape because the object hangs there and the photograph is
        // moved back by as much. With the tape at (0.2, 0.5), the object goes to (20, 50), and the
        // photograph's (-0.2, -0.5), scaled by 100, takes it back to where it was drawn.
        hanging.Transform.LocalPosition = new(tape * unitsPerDrawing, 0);
        Swing swing = Author.Add<Swing>(hanging);
        swing.Push = 70;
        swing.Stiffness = 50;
        swing.Damping = 3;

        SceneObject photo = bench.PlaceMesh(drawn, Author.Object("photo", hanging).Bounces(8));
        photo.Transform.LocalPosition = new(-tape, 0);
        foreach (ArtPart part in drawn.Parts)
        {
            if (part.Name != "offer-tile-window")
            {
                bench.PlaceWhole(part, photo);
                continue;
            }
            // The window is taken apart instead of being placed whole, so that the picture can go
            // in between the window's own mesh and the corners that hold it.
            SceneObject window = bench.PlaceMesh(part, photo);
            SceneObject picture = Author.Object("picture", window);
            // From its lower right corner, and as askew as the photograph.
            (picture.Transform.LocalPosition, picture.Transform.LocalAngles) = (new(0.829f, -0.533f, 0), new(0, 0, 4));
            Author.Add<SpriteRenderer>(picture).Frame = new(1.58f, 1.18f);
            bench.PlaceWhole(Array.Find([.. part.Parts], static inner => inner.Name == "offer-tile-corners")!, window);
        }
    }
}

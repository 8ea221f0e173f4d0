using Content.App;
using Content.Crew;
using DezoCore.Depth;
using DezoCrew.Creator.Views;
using DezoCrew.Creator.Views.Controls;
using DezoPlayset.Core;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Creator;

/// <summary>A window with an awning in which cards glide up and down, three of them in sight.</summary>
static class Lists
{
    const string WindowPaper = "content/creator/WindowPaper.material", WindowDye = "content/creator/WindowDye.material",
        WindowMask = "content/creator/WindowMask.material", Card = "content/creator/Card.template";

    /// <summary>How far in front of the window's middle its parts lie: cards, the frame around the chosen one, the awning.</summary>
    const float Cards = -0.5f, Frame = -4, Awning = -4.5f;

    public const float CellHeight = 1.75f;

    /// <summary>How high the middle card rests, in scene units from the middle of the window. Under the awning there is a little less room than above the sill.</summary>
    const float Middle = -0.1f;

    /// <summary>What can be seen inside the frame around the chosen card, with some air, in parts of the height of a cell and seen from its middle.</summary>
    public static readonly Rect Opening = new(-0.383f, -0.34f, 0.766f, 0.657f);

    static readonly Vector2 s_Cell = new(1.9f, CellHeight);

    static readonly string[] s_Melody = ["option-do", "option-re", "option-mi", "option-so", "option-la"];

    public static void AddAssets(Workbench bench)
    {
        bench.Template(Card, () => MakeCard(bench));
        bench.Material(WindowPaper, static () => Marked(new(Shaders.VertexColorMasked), ShaderProperty.StencilReadMask));
        bench.Material(WindowDye, static () => Marked(new(Shaders.ColorSwapMasked), ShaderProperty.StencilReadMask));
        bench.Material(WindowMask, static () => Marked(new(Shaders.Mask), ShaderProperty.StencilWriteMask));
    }

    /// <summary>Adds a list in its window, whose middle lies at the origin of the page.</summary>
    /// <param name="sounds">What is heard when something is chosen, in place of the next note.</param>
    public static ScrollView AddList(Workbench bench, SceneObject page, Camera camera, params ReadOnlySpan<string> sounds)
    {
        ArtSheet art = bench.Drawing("dressing-room");
        ArtPart window = art["list-window"];
        bench.PlaceWhole(window["list-window-shadow"], page);
        bench.PlaceWhole(window["list-window-back"], page);
        SceneObject mask = bench.PlaceWhole(window["list-window-back"], page);
        mask.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(WindowMask);
        // The tick of the chosen card sticks out over the window's side. The frame around that card is higher than a cell: above the cards in sight, it would
        // be seen between the tips of the awning.
        (mask.Transform.LocalPosition, mask.Transform.LocalScale) = (new(0, -0.1f, 0), new(1.2f, 0.963f, 1));
        // Seen above the first card and below the last.
        foreach (float row in (float[])[CellHeight, -CellHeight])
            bench.PlaceWhole(art["option-waiting"], page).At(new(0, Middle + row), 1.3f);
        bench.PlaceMesh(window["list-window-front"], page);

        SceneObject view = Author.Object("list", page);
        // Every card can rest in the middle, the first and the last as well.
        view.Transform.LocalPosition = new(0, Middle + CellHeight / 2, Cards);
        SceneObject middle = Author.Object("middle", page);
        ScrollView list = Author.Add<ScrollView>(view);
        (list.Camera, list.CenterMarker) = (camera, middle.Transform);
        list.CellSize = s_Cell;
        list.CellPadding = default;
        list.VisibleElements = 3;
        list.TetheredOffset = CellHeight / 2;
        list.DistanceToEnableItems = 3.6f;
        list.DistanceToLoadItems = 3.6f;
        list.DragResponse = 0.6f;
        list.ElementContainerTemplate = Author.Asset<SceneObject>(Card);
        view.AddSound("Select", sounds.Length > 0 ? sounds.ToArray() : s_Melody, DezoAudio.AudioSetElementCollection.Modes.Cycle);

        SceneObject elements = list.ElementsMoveable!.SceneObject;
        list.SelectedStateObject = bench.PlaceWhole(art["option-chosen"], elements);
        list.SelectedStateObject.Transform.LocalPosition = new(0, 0, Frame);
        list.SelectedStateObject.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(WindowPaper);
        (list.SelectedStateScaleMultiple, list.SelectedStateObject.IsActive) = (Vector2.One / s_Cell, false);

        Masker masker = Author.Add<Masker>(view);
        masker.MaskBit = 1;
        MaskCreator creator = Author.Add<MaskCreator>(mask);
        (creator.MaskRenderer, creator.Maskers) = (mask.Find<MeshRenderer>(), [masker]);
        Author.Add<MaterialSwapper>(view).SwappableMaterials =
            [new(bench.Paper, Author.Asset<Material>(WindowPaper)), new(Dyes.Material, Author.Asset<Material>(WindowDye))];

        SceneObject hand = Author.Object("hand", page);
        TouchArea area = Author.Add<TouchArea>(hand);
        area.Camera = camera;
        area.UseRendererBounds = false;
        area.Extents = new(1.05f, 2.7f);
        Author.Add<TouchAreaGrabber>(hand).Grabbable = list.ElementsGrabbable;
        // What waits above and below the window can't be seen, so it can't be touched.
        foreach (float y in (float[])[-3.7f, 3.7f])
        {
            TouchArea cover = Author.Add<TouchArea>(Author.Object("cover", page));
            cover.Transform.LocalPosition = new(0, y, 0);
            cover.Camera = camera;
            cover.UseRendererBounds = false;
            cover.Extents = new(1.05f, 1);
            cover.Priority = 5;
        }
        bench.PlaceWhole(window["list-window-front"]["list-window-awning"], page).Transform.LocalPosition = new(0, 0, Awning);
        return list;
    }

    static SceneObject MakeCard(Workbench bench)
    {
        SceneObject card = Author.Object("card");
        Author.Add<Layer>(card);
        SceneObject paper = bench.PlaceWhole(bench.Drawing("dressing-room")["option-card"], card);
        paper.Transform.LocalPosition = default;
        paper.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(WindowPaper);
        return card;
    }

    static Material Marked(Material material, int mask)
    {
        material.SetInt(ShaderProperty.StencilReference, 1);
        material.SetInt(mask, 1);
        return material;
    }
}

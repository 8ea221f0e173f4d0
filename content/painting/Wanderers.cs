using Content.App;
using DezoApp;
using Packer;
using Packer.Art;
using PaperTheatre.Painting;

namespace Content.Painting;

/// <summary>Things and animals that leave the table for the paper: stencils, the mouse and the snail.</summary>
static class Wanderers
{
    /// <summary>The colour of the mouse's footprints, as it is drawn on its feet.</summary>
    const string Ink = "#3F5F9E";

    public static void AddStencil(Workbench bench, ArtPart part, SceneObject sheet, Camera camera)
    {
        (Stencil stencil, SceneObject drawn) = Add<Stencil>(part, sheet, camera, "land-wood", below => bench.PlaceWhole(part, below));
        drawn.Bounces(15);
        (stencil.Form, stencil.Voices) = (Form(bench, part), StageSet.Takes("plop"));
    }

    public static void AddMouse(Workbench bench, ArtPart part, SceneObject sheet, Camera camera)
    {
        (InkyFeet feet, SceneObject mouse) = Add<InkyFeet>(part, sheet, camera, "voice-squeaky-giggle", below => bench.Place(part, below));
        ArtSheet art = bench.Drawing("painting");
        feet.Left = bench.Whole(art["mouse-print-left"]);
        feet.Right = bench.Whole(art["mouse-print-right"]);
        feet.Ink = Color.Parse(Ink);
        feet.Voices = StageSet.Takes("drip");
        mouse.Bounces();
        Author.Add<Onlooker>(mouse.Part("mouse-head")).Turn = 10;
        mouse.Part("mouse-tail").Sway(9, 2.7f);
        mouse.Part("mouse-ear").Sway(5, 3.1f);
        mouse.Part("mouse-ear-back").Sway(-5, 3.7f);
        AddBlink(mouse, "mouse-eye");
    }

    public static void AddSnail(Workbench bench, ArtPart part, SceneObject sheet, Camera camera)
    {
        (Scribbler scribbler, SceneObject snail) = Add<Scribbler>(part, sheet, camera, "voice-hummed-giggle", below => bench.Place(part, below));
        scribbler.Tip = snail.Part("snail-tip").Transform;
        snail.Bounces();
        snail.Part("snail-horn-left").Sway(9, 1.9f);
        snail.Part("snail-horn-right").Sway(9, 2.3f);
        snail.Part("snail-shell").Bounces(15).Breathe(2, 3.4f);
        AddBlink(snail, "snail-eye");
    }

    /// <summary>Adds something that wanders. It moves, and what is drawn of it lies below it, so that this can bounce.</summary>
    static (T Wanderer, SceneObject Drawn) Add<T>(ArtPart part, SceneObject sheet, Camera camera, string sound, Func<SceneObject, SceneObject> place) where T : Wanderer, new()
    {
        SceneObject made = Author.Object($"{part.Name}-wanders", sheet).At(part.Position, 1);
        SceneObject drawn = place(made);
        drawn.Transform.LocalPosition = default;
        T wanderer = Author.Add<T>(made);
        made.Answers(camera, sound);
        return (wanderer, drawn);
    }

    /// <summary>The form that a stencil prints, as large as the stencil itself: it is drawn larger.</summary>
    static Mesh Form(Workbench bench, ArtPart stencil)
    {
        string path = $"{Paper.Folder}/{stencil.Name}.mesh";
        bench.Mesh(path, () =>
        {
            Mesh drawn = bench.Whole(bench.Drawing("painting")[$"{stencil.Name}-shape"])!, form = new(drawn.Name);
            float size = bench.Whole(stencil)!.Bounds.Size.X / drawn.Bounds.Size.X;
            form.SetVertices([.. drawn.Vertices.ToArray().Select(vertex => vertex * size)]);
            form.SetColors(drawn.Colors);
            form.SetIndices(drawn.Indices);
            form.SetEdges(drawn.Edges);
            return form;
        });
        return Author.Asset<Mesh>(path);
    }

    static void AddBlink(SceneObject animal, string eye) => Author.Add<Blink>(animal).Eyes = [animal.Part(eye).Transform];
}

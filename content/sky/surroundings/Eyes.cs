using Content.App;
using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>
/// Eyes with lids that follow the flyer. A drawing has two of them in one part, each with a pupil and two lids. The lids are
/// drawn as good as gone and come out of the eye's edge. What is drawn over them, such as brows, stays where it is.
/// </summary>
static class Eyes
{
    const string Hole = "content/sky/eyes/Hole.material", Lid = "content/sky/eyes/Lid.material";

    /// <summary>How far a lid that is shut is from the middle of its eye, in metres. Its component moves it there.</summary>
    const float ShutHeight = 0.1f;

    /// <summary>How far below their hole hidden animals sleep, in metres, and how much smaller they look there, as whenever they have gone down again.</summary>
    const float HiddenDepth = 0.27f, HiddenSize = 0.5f;

    public static void AddAssets(Workbench bench)
    {
        bench.Material(Hole, static () => new Material(Shaders.Mask));
        bench.Material(Lid, static () => new Material(Shaders.VertexColorMasked));
    }

    /// <summary>Puts a pair of eyes on stage where it is drawn, awake and blinking.</summary>
    public static SceneObject Place(Workbench bench, ArtPart pair, SceneObject below)
    {
        SceneObject eyes = bench.PlaceMesh(pair, below);
        foreach (TrackingEye eye in AddPair(bench, pair, eyes))
            eye.IsWakeful = true;
        Faces.Greet(eyes, "voice-squeaky-giggle");
        return eyes;
    }

    /// <summary>Lets all eyes that were drawn into a thing on stage be awake and blink. Their parts have names that end with "-eyes".</summary>
    public static void Open(Land land, SceneObject drawn)
    {
        foreach (Transform still in drawn.FindAllBelow<Transform>().Where(static part => part.Name.EndsWith("-eyes") && part.Children.Count == 2).ToArray())
        {
            SceneObject hole = still.SceneObject.Parent!;
            ArtPart pair = land.Sheet.Root.All().First(part => part.Name == still.Name);
            still.SceneObject.DestroyNow();
            Place(land.Bench, pair, hole);
        }
    }

    /// <summary>Hides several animals, asleep below their hole. They come up where they are drawn when somebody triggers them, and answer a finger together then.</summary>
    public static TrackingEyesContainer Hide(Workbench bench, ArtPart group, SceneObject below, string sound)
    {
        SceneObject place = Author.Object($"{group.Name}-place", below), hidden = Author.Object(group.Name, below);
        place.Transform.LocalPosition = new(group.Position, 0);
        hidden.Transform.LocalPosition = new(group.Position.X, group.Position.Y - HiddenDepth, 0);
        hidden.Transform.LocalScale = new(HiddenSize, HiddenSize, 1);
        TrackingEye? last = null;
        foreach (ArtPart animal in group.Parts)
        {
            TrackingEye[] pair = AddPair(bench, animal, bench.PlaceMesh(animal, hidden).Bounces());
            // Each wakes the next one.
            last?.Slave = pair[0];
            last = pair[1];
        }
        hidden.FindBelow<EyeLidController>()!.SceneObject.AddVoices().WithTakes("Blink", "blink", 0.25f);
        TrackingEyesContainer container = Author.Add<TrackingEyesContainer>(hidden);
        container.TargetPosition = place.Transform;
        Faces.Listen(hidden.Says(sound), touched: hidden);
        return container;
    }

    static TrackingEye[] AddPair(Workbench bench, ArtPart pair, SceneObject below)
    {
        TrackingEye[] eyes = [.. pair.Parts.Where(static part => part.Parts.Count >= 3).Select(part => AddEye(bench, part, below))];
        eyes[0].Slave = eyes[1];
        eyes[0].SceneObject.FindBelow<EyeLidController>()!.Slave = eyes[1].SceneObject.FindBelow<EyeLidController>();
        return eyes;
    }

    static TrackingEye AddEye(Workbench bench, ArtPart drawn, SceneObject below)
    {
        ArtPart Part(string name) => drawn.Parts.First(part => part.Name.Contains(name));
        SceneObject eye = bench.PlaceMesh(drawn, below), pupil = bench.PlaceWhole(Part("-pupil"), eye);
        pupil.Name = "Pupil";
        Vector3 size = drawn.Mesh!.Bounds.Extents;
        Author.Object("MaxDistanceX", pupil).Transform.LocalPosition = new(size.X * 0.4f, 0, 0);
        Author.Object("MaxDistanceY", pupil).Transform.LocalPosition = new(0, size.Y * 0.3f, 0);

        SceneObject lids = Author.Object("Lids", eye);
        AddHole(bench, drawn, lids);
        AddLid(bench, Part("-lid-top"), lids, "Top");
        AddLid(bench, Part("-lid-bottom"), lids, "Bottom");
        Author.Add<EyeLidController>(lids);
        if (drawn.Parts.FirstOrDefault(static part => part.Name.EndsWith("-over")) is { } brows)
            bench.PlaceMesh(brows, eye);
        return Author.Add<TrackingEye>(eye);
    }

    /// <summary>Adds the mask of an eye: lids are seen only before the eye.</summary>
    static void AddHole(Workbench bench, ArtPart eye, SceneObject lids)
    {
        SceneObject hole = bench.PlaceMesh(eye, lids);
        hole.Name = "Hole";
        hole.Transform.LocalPosition = default;
        // A pupil that looks aside reaches a little over the white.
        hole.Transform.LocalScale = new(1.17f, 1.17f, 1);
        hole.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(Hole);
    }

    static void AddLid(Workbench bench, ArtPart drawn, SceneObject lids, string name)
    {
        float side = MathF.Sign(drawn.Position.Y);
        SceneObject lid = Author.Object(name, lids), mesh = bench.PlaceWhole(drawn, lid);
        lid.Transform.LocalPosition = new(0, side * (ShutHeight + drawn.Mesh!.Bounds.Size.Y * 1.1f), 0);
        mesh.Transform.LocalPosition = new(0, drawn.Position.Y - side * ShutHeight, 0);
        mesh.Transform.LocalScale = Vector3.One;
        mesh.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(Lid);
    }
}

using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Eyes with lids that follow the flyer. Drawings have them as two parts "-left" and "-right", each with a pupil and two lids.</summary>
static class Eyes
{
    /// <summary>Where a lid is when it is shut, for its component.</summary>
    const float ShutHeight = 0.1f;

    /// <summary>One eye's lids are seen only there, and no other's.</summary>
    static readonly string s_Hole = "content/sky/eyes/Hole.material", s_Lid = "content/sky/eyes/Lid.material";

    public static void AddAssets(Workbench bench)
    {
        bench.Material(s_Hole, static () => new Material(Shaders.Mask));
        bench.Material(s_Lid, static () => new Material(Shaders.VertexColorMasked));
    }

    /// <summary>Puts the pair on stage where it is drawn.</summary>
    /// <param name="areAwake">They look at the flyer from the beginning; others sleep until somebody wakes them.</param>
    public static SceneObject Place(Workbench bench, ArtPart pair, SceneObject below, bool areAwake)
    {
        SceneObject eyes = Author.Object(pair.Name, below);
        eyes.Transform.LocalPosition = new(pair.Position, 0);
        (TrackingEye left, TrackingEye right) = (AddEye(bench, pair[$"{pair.Name}-left"], eyes), AddEye(bench, pair[$"{pair.Name}-right"], eyes));
        // Those that are awake blink all over the land, all the time.
        if (!areAwake)
            left.SceneObject.FindBelow<EyeLidController>()!.SceneObject.AddVoices().WithTakes("Blink", "blink", 0.25f);
        left.Slave = right;
        left.SceneObject.FindBelow<EyeLidController>()!.Slave = right.SceneObject.FindBelow<EyeLidController>();
        left.IsWakeful = right.IsWakeful = areAwake;
        return eyes;
    }

    static TrackingEye AddEye(Workbench bench, ArtPart drawn, SceneObject below)
    {
        SceneObject eye = bench.PlaceMesh(drawn, below), pupil = bench.PlaceWhole(drawn[$"{drawn.Name}-pupil"], eye);
        pupil.Name = "Pupil";
        Vector3 size = drawn.Mesh!.Bounds.Extents;
        AddMarker(pupil, "MaxDistanceX", new(size.X * 0.4f, 0, 0));
        AddMarker(pupil, "MaxDistanceY", new(0, size.Y * 0.3f, 0));

        SceneObject hole = bench.PlaceMesh(drawn, eye);
        (hole.Name, hole.Transform.LocalPosition, hole.Transform.LocalScale) = ("Hole", default, new(1.1f, 1.1f, 1));
        hole.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(s_Hole);

        SceneObject lids = Author.Object("Lids", eye);
        AddLid(bench, drawn[$"{drawn.Name}-lid-top"], lids, "Top");
        AddLid(bench, drawn[$"{drawn.Name}-lid-bottom"], lids, "Bottom");
        Author.Add<EyeLidController>(lids);
        return Author.Add<TrackingEye>(eye);
    }

    /// <summary>Drawn with its joint at the edge of the eye, and next to nothing high.</summary>
    static void AddLid(Workbench bench, ArtPart drawn, SceneObject lids, string name)
    {
        float side = MathF.Sign(drawn.Position.Y);
        SceneObject lid = Author.Object(name, lids), mesh = bench.PlaceWhole(drawn, lid);
        // Shut at the height that its component knows, open as far outside the eye as it is high.
        lid.Transform.LocalPosition = new(0, side * ShutHeight + side * drawn.Mesh!.Bounds.Size.Y * 1.1f, 0);
        mesh.Transform.LocalPosition = new(0, drawn.Position.Y - side * ShutHeight, 0);
        mesh.Transform.LocalScale = new(1.05f, 1.05f, 1);
        mesh.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(s_Lid);
    }

    static void AddMarker(SceneObject pupil, string name, Vector3 place) => Author.Object(name, pupil).Transform.LocalPosition = place;
}

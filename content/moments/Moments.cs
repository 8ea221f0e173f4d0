using DezoMoments;
using Packer;

namespace Content.Moments;

/// <summary>What keeping photos needs, whoever takes them.</summary>
sealed class Moments : IContent
{
    /// <summary>The mesh on which a photo is shown, as wide and high as one unit. It has the round corners of a photo's place on a card.</summary>
    public const string PictureMesh = "content/moments/Picture.mesh";
    const string Resources = "content/moments/Resources";

    public void AddTo(Workbench bench)
    {
        bench.Template($"{Resources}/Moments/ImageCapturer.template", BuildCapturer);
        bench.Text($"{Resources}/MomentsCacheConfiguration.json", static () => KeepsAll().ToString(pretty: true));
        bench.Mesh(PictureMesh, () =>
        {
            Mesh place = bench.Drawing("crew-home")["toy-camera"]["photo-card"]["photo-card-picture"].Mesh!;
            return MakePicture(place, place.Bounds.Center.AsVector2(), place.Bounds.Size.AsVector2());
        });
    }

    /// <summary>Makes a mesh that shows a picture in the form of a drawing, with its smooth edges. A picture of that size, around that middle, is as wide and high as one unit.</summary>
    public static Mesh MakePicture(Mesh drawing, Vector2 middle, Vector2 size)
    {
        Vector2[] places = [.. drawing.Vertices.ToArray().Select(vertex => (vertex.AsVector2() - middle) / size)];
        Mesh made = new("picture");
        made.SetVertices([.. places.Select(static place => new Vector3(place, 0))]);
        made.SetUvs([.. places.Select(static place => place + new Vector2(0.5f))]);
        made.SetIndices(drawing.Indices);
        made.SetEdges(drawing.Edges);
        return made;
    }

    /// <summary>The settings with which all photos are kept: no child loses one because there are newer ones.</summary>
    static MomentsCacheConfiguration KeepsAll()
    {
        MomentsCacheConfiguration configuration = MomentsCacheConfiguration.Default;
        configuration.DefaultCacheSize = long.MaxValue;
        return configuration;
    }

    static SceneObject BuildCapturer()
    {
        SceneObject capturer = Author.Object("photo camera");
        Author.Add<Camera>(capturer);
        Author.Add<MomentImageCapturer>(capturer);
        return capturer;
    }
}

using DezoMoments;
using Packer;

namespace Content.Moments;

/// <summary>What keeping photos needs, whoever takes them.</summary>
sealed class Moments : IContent
{
    /// <summary>The mesh on which a photo is shown, as wide and high as one unit.</summary>
    public const string PictureMesh = "content/moments/Picture.mesh";
    const string Resources = "content/moments/Resources";

    public void AddTo(Workbench bench)
    {
        bench.Template($"{Resources}/Moments/ImageCapturer.template", BuildCapturer);
        bench.Text($"{Resources}/MomentsCacheConfiguration.json", static () => KeepsAll().ToString(pretty: true));
        bench.Mesh(PictureMesh, static () => Primitives.Create(Primitive.Quad));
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

/*
 * Registers two templates and the material that both of them draw with. Each builder makes a root
 * object, hangs its transition component on it and returns the root. The material is fetched by
 * its path, so that path has to read the same where it is registered and in both builders.
 */
using DezoNavigation;
using Packer;

namespace Content;

/// <summary>The two ways to cover the screen between scenes: a veil that fades in and out, and a round hole that closes and opens. The code knows both by their GUIDs.</summary>
sealed class Transitions : IContent
{
    public void AddTo(Workbench bench)
    {
        bench.Template("content/transitions/Resources/FadeTransition.template", Fade, guid: "e351f7bdd660e4972aca465aecbb0b37");
        bench.Template("content/transitions/Resources/CircleWipeTransition.template", CircleWipe, guid: "b93d7f19fc40044f4b753e86bc77755f");
        bench.Material("content/transitions/Veil.material", static () => new Material(Shaders.OneColor) { Color = Color.Parse("#FFF6E4") });
    }

    static SceneObject Fade()
    {
        SceneObject fade = Author.Object("FadeTransition");
        Author.Add<FadeTransition>(fade).Material = Author.Asset<Material>("content/transitions/Veil.material");
        return fade;
    }

    static SceneObject CircleWipe()
    {
        SceneObject home = Author.Object("CircleWipeTransition");
        CircleWipeTransition wipe = Author.Add<CircleWipeTransition>(home);
        (wipe.Duration, wipe.Focus) = (0.6f, new(0.5f));
        (wipe.AudioClipIn, wipe.AudioClipOut) = (Author.Asset<SoundClip>("content/sounds/whoosh-in-1.ogg"), Author.Asset<SoundClip>("content/sounds/whoosh-out-1.ogg"));

        SceneObject eye = Author.Object("Camera", home);
        Camera camera = Author.Add<Camera>(eye);
        camera.Clear = CameraClear.Masks;
        // The shift turns the number of a layer into a mask with one bit set: layer 5 would give
        // 32. The fill below is put on the same layer, so this camera draws it; change one without
        // the other and the fill is no longer seen.
        camera.Layers = 1u << wipe.Layer;
        camera.Depth = wipe.CameraDepth;
        SceneObject fill = Author.Object("Fill", home);
        fill.Layer = wipe.Layer;
        Author.Add<MeshFilter>(fill);
        Author.Add<MeshRenderer>(fill).SharedMaterial = Author.Asset<Material>("content/transitions/Veil.material");
        (wipe.CameraTransform, wipe.FillTransform) = (eye.Transform, fill.Transform);
        return home;
    }
}

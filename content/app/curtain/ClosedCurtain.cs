using System.Xml.Linq;
using Content.Intro;
using DezoApp;
using DezoApp.Project;
using DezoMesh;
using DezoNavigation;
using Packer;
using Packer.Art;

namespace Content.App.Curtains;

/// <summary>
/// The curtain of the theatre, large enough for the whole screen: it closes before one scene and opens before the next, and
/// between them the little star waits before it.
/// </summary>
sealed class ClosedCurtain(Workbench bench)
{
    public const string Cloth = "content/app/curtain/Cloth.asset", Transition = "content/app/curtain/Curtain.template";

    /// <summary>How many frames the curtain takes to close or open: as long as its rings are heard. When they are silent, the two halves have met, or are gone.</summary>
    const int FrameCount = 37, FramesPerSecond = 30;

    /// <summary>What is seen of the drawing when it is closed, in scene units: neither its hem nor what hangs behind the frame.</summary>
    static readonly Rect s_Seen = new(0.9f, -6.3f, 10.36f, 4.98f);

    public static void AddTo(Workbench bench)
    {
        ClosedCurtain curtain = new(bench);
        bench.Data(Cloth, curtain.BuildCloth);
        bench.Template(Transition, BuildTransition);
        bench.Scene("content/app/scenes/WayIn.scene", () => [BuildScene<NavigateToContentSceneController>("way in")]);
        bench.Scene("content/app/scenes/WayBack.scene", () => [BuildScene<NavigateToProjectSceneController>("way back")]);
    }

    /// <summary>Makes the flip-book of the curtain, from closed to gone.</summary>
    MeshAnimation BuildCloth()
    {
        XElement title = bench.DrawingSource("title"), keys = bench.DrawingSource("intro");
        Drape left = new(title, keys, "left"), right = new(title, keys, "right");
        Sketch valance = Sketch.Of(title, "valance");
        List<XElement> drawn = [];
        string[] layers = ["left", "right", "valance"];
        for (int frame = 0; frame < FrameCount; frame++)
        {
            float time = (float)frame / (FrameCount - 1), away = time * time;
            drawn.Add(left.Opened(time.Ease(0, 0.85f)).Move(new(-180 * away, 0)).ToGroup($"left-{frame}"));
            drawn.Add(right.Opened(time.Ease(0, 0.85f)).Move(new(180 * away, 0)).ToGroup($"right-{frame}"));
            drawn.Add(valance.Move(new(0, -140 * time.Ease(0.3f, 1))).ToGroup($"valance-{frame}"));
        }
        ArtSheet sheet = bench.Draw("content/app/curtain/cloth.svg", Sketch.ToDrawing(drawn));
        return FlipBook.Of("curtain", FramesPerSecond, layers.Select(layer => sheet.Frames(layer).Select(part => part.Mesh)));
    }

    static SceneObject BuildTransition()
    {
        SceneObject transition = Author.Object("curtain");
        CurtainTransition curtain = Author.Add<CurtainTransition>(transition);
        // Out of sight of all other cameras.
        transition.Transform.LocalPosition = new(0, 200, 0);
        SceneObject eye = Author.Object("camera", transition);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = Author.Add<Camera>(eye);
        (camera.Clear, camera.Depth) = (CameraClear.Masks, curtain.CameraDepth);
        curtain.Cloth = AddCloth(transition, camera);
        curtain.Closing = Author.Asset<SoundClip>("content/sounds/curtain-close-1.ogg");
        curtain.Opening = Author.Asset<SoundClip>("content/sounds/curtain-open-1.ogg");
        return transition;
    }

    static SceneObject BuildScene<T>(string name) where T : SceneController, new()
    {
        SceneObject scene = Author.Object(name);
        Author.Add<T>(scene);
        AddCloth(scene, StageSet.AddCamera(scene, "#B14D3C"));
        return scene;
    }

    static MeshAnimator AddCloth(SceneObject below, Camera camera)
    {
        SceneObject cloth = Author.Object("cloth", below);
        ViewFill fill = Author.Add<ViewFill>(cloth);
        (fill.Camera, fill.Area) = (camera, s_Seen);
        return FlipBook.Play(cloth, Author.Asset<MeshAnimation>(Cloth), isLoop: false);
    }
}

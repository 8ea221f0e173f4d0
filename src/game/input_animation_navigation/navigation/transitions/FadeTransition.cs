using System.Collections;

namespace DezoNavigation;

/// <summary>A veil over the whole screen that comes and goes.</summary>
public sealed partial class FadeTransition : CoveringTransition
{
    FadeTransitionVeil? m_Veil;

    /// <summary>The material whose colour the veil has; how much of it there is, the fade decides.</summary>
    [SceneData] public partial Material? Material { get; set; }

    /// <summary>The camera that shows the veil and nothing else, on top of the scenes.</summary>
    public Camera Camera => field ??= MakeCamera();

    FadeTransitionVeil Veil => m_Veil ??= MakeVeil();

    /// <summary>The usual fade; null when content has none.</summary>
    public static FadeTransition? Create() => Create<FadeTransition>("e351f7bdd660e4972aca465aecbb0b37");

    public override IEnumerator Run()
    {
        SceneObject.IsActive = true;
        return Veil.Run();
    }

    protected override void Start() => _ = Veil;

    Camera MakeCamera()
    {
        Camera camera = new SceneObject("Camera", SceneObject) { IsLeftOutOfCopies = true }.Add<Camera>();
        camera.Clear = CameraClear.Masks;
        camera.Layers = 1u << Layer;
        camera.Depth = CameraDepth;
        camera.Near = 1;
        camera.Far = 2;
        camera.IsOrthographic = true;
        camera.OrthographicSize = 1;
        return camera;
    }

    FadeTransitionVeil MakeVeil()
    {
        SceneObject home = new("Fade", SceneObject) { Layer = Layer, IsLeftOutOfCopies = true };
        home.Transform.Position = Camera.Transform.Position + Vector3.UnitZ * Camera.Near;
        home.Transform.LocalScale = new(Math.Max(2, Camera.Aspect) * Camera.OrthographicSize);
        FadeTransitionVeil veil = home.Add<FadeTransitionVeil>();
        veil.Renderer.SharedMaterial = Material;
        veil.Duration = Duration;
        (veil.From, veil.To) = Direction == Directions.Out ? (0, 1) : (1, 0);
        return veil;
    }
}

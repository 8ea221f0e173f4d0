using DezoMesh;

namespace DezoApp;

/// <summary>Shows its object in front of a film, from one of the film's frames on.</summary>
public sealed partial class FilmInset : Component
{
    [SceneData] public partial MeshAnimator? Film { get; set; }
    [SceneData] public int FirstFrame { get; set; }

    [Find] partial Renderer? Renderer { get; }

    protected override void Enabled() => Update();

    protected override void Update() => Renderer?.IsEnabled = Film is not { } film || film.CurrentIndex >= FirstFrame;
}

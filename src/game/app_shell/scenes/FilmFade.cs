using System.Collections;
using DezoMesh;
using DezoNavigation;

namespace DezoApp;

/// <summary>
/// Leads out of a film whose last frame is the first picture of the next scene. Whoever skips it sees the picture of the moment
/// fade into that one; at the film's end there is nothing left to do.
/// </summary>
public sealed partial class FilmFade : SceneTransition
{
    readonly GlassPicture m_Picture = new();
    MeshAnimator? m_Film;
    Camera? m_Camera;
    float m_Opacity;

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionOut(sceneController, transition);
        m_Film = (sceneController as IntroSceneController)?.IntroAnimator;
    }

    public override IEnumerator Run()
    {
        if (Direction == Directions.In || m_Film.OrNull() is not { IsPlaying: true } film || Camera.Main is not { } camera)
            yield break;
        SceneObject.IsActive = true;
        m_Picture.Take(camera);
        (m_Camera, m_Opacity) = (camera, 1);
        film.Stop(film.LastIndex);
        for (float elapsed = 0; elapsed < Duration; elapsed += Math.Min(Clock.Delta, CoveringTransition.LongestStep))
        {
            m_Opacity = (1 + MathF.Cos(MathF.PI * elapsed / Duration)) / 2;
            yield return null;
        }
        m_Opacity = 0;
    }

    protected override void AfterRender(Camera camera)
    {
        if (camera == m_Camera)
            m_Picture.Draw(m_Opacity);
    }

    protected override void Destroyed() => m_Picture.Dispose();
}

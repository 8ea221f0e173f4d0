using System.Collections;
using DezoMesh;
using DezoNavigation;

namespace DezoApp;

/// <summary>
/// Leads out of a film whose last frame is the first picture of the next scene. Whoever skips it sees the picture of the moment
/// fade into that one; at the film's end there is nothing left to do. Only a scene that looks different on an upright screen fades in.
/// </summary>
public sealed partial class FilmFade : SceneTransition
{
    readonly GlassPicture m_Picture = new();
    MeshAnimator? m_Film;
    float m_Opacity;
    bool m_IsOtherPicture;

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionOut(sceneController, transition);
        m_Film = (sceneController as IntroSceneController)?.IntroAnimator;
    }

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionOut(sceneController, transition);
        if (Direction == Directions.In && UprightPlace.IsUpright)
            Cover();
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        m_IsOtherPicture = sceneController.OrNull()?.Content.FindBelow<UprightParts>() is not null;
    }

    public override IEnumerator Run()
    {
        if (Direction == Directions.Out)
        {
            if (m_Film.OrNull() is not { IsPlaying: true } film)
                yield break;
            Cover();
            film.Stop(film.LastIndex);
        }
        else if (!m_IsOtherPicture)
        {
            m_Opacity = 0;
        }
        for (float elapsed = 0; elapsed < Duration && m_Opacity > 0; elapsed += Math.Min(Clock.Delta, CoveringTransition.LongestStep))
        {
            m_Opacity = (1 + MathF.Cos(MathF.PI * elapsed / Duration)) / 2;
            yield return null;
        }
        m_Opacity = 0;
    }

    protected override void AfterRender(Camera camera)
    {
        if (camera == Camera.Main)
            m_Picture.Draw(m_Opacity);
    }

    protected override void Destroyed() => m_Picture.Dispose();

    /// <summary>Lets the picture of the moment lie over whatever comes.</summary>
    void Cover()
    {
        if (Camera.Main is not { } camera)
            return;
        SceneObject.IsActive = true;
        m_Picture.Take(camera);
        m_Opacity = 1;
    }
}

using System.Collections;
using DezoApp.Project;
using DezoAudio;
using DezoMesh;
using DezoNavigation;

namespace DezoApp;

/// <summary>Closes the curtain over the scene that is left, and opens it over the next one. The loading scenes are the closed curtain itself, so over them it just stays closed.</summary>
public sealed partial class CurtainTransition : CoveringTransition
{
    bool m_IsBeforeCurtain;

    /// <summary>The animation of the curtain. Its first frame is the closed curtain, its last shows nothing of it.</summary>
    [SceneData] public MeshAnimator Cloth { get; set; }

    [SceneData] public partial SoundClip? Closing { get; set; }
    [SceneData] public partial SoundClip? Opening { get; set; }

    /// <summary>Until the curtain is half open, it still hangs before most of the scene.</summary>
    protected override bool IsHiding => base.IsHiding || Direction == Directions.In && Cloth.CurrentIndex < Cloth.LastIndex / 2;

    public override IEnumerator Run()
    {
        SceneObject.IsActive = true;
        if (m_IsBeforeCurtain)
        {
            Cloth.Jump(0);
            yield break;
        }
        bool isClosing = Direction == Directions.Out;
        AudioManager.Instance?.Play(isClosing ? Closing : Opening);
        Cloth.Direction = isClosing ? MeshAnimatorDirection.Reverse : MeshAnimatorDirection.Forward;
        Cloth.Play(isClosing ? Cloth.LastIndex : 0);
        yield return Wait.While(() => Cloth.IsPlaying);
    }

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) => m_IsBeforeCurtain = IsCurtain(sceneController);

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        m_IsBeforeCurtain = IsCurtain(sceneController);
    }

    static bool IsCurtain(SceneController? controller) => controller is NavigateToContentSceneController or NavigateToProjectSceneController;
}

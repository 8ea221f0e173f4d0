namespace DezoNavigation;

/// <summary>A transition behind which nothing is seen: as soon as the old scene is covered it is gone, and only then does the new one come.</summary>
public abstract partial class CoveringTransition : SceneTransition
{
    /// <summary>The most that a frame counts for a transition, in seconds. One that takes long, as while a scene comes in, must not swallow it.</summary>
    internal const float LongestStep = 0.1f;

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        if (Direction == Directions.In)
            SceneObject.IsActive = true;
        sceneController.OrNull()?.Content.IsActive = false;
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        if (Direction == Directions.Out)
            SceneObject.IsActive = false;
        sceneController.OrNull()?.Content.IsActive = true;
    }
}

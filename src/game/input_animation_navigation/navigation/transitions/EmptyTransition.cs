namespace DezoNavigation;

/// <summary>Nothing to see: the two scenes change places in one step. The navigator uses it when it is given no transition.</summary>
public sealed partial class EmptyTransition : SceneTransition
{
    public SceneController? PreviousSceneController { get; private set; }

    public static EmptyTransition Create() => new SceneObject(nameof(EmptyTransition)).Add<EmptyTransition>();

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        if (Direction != Directions.In)
            return;
        SceneObject.IsActive = true;
        PreviousSceneController = sceneController.OrNull() ?? PreviousSceneController;
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        if (Direction == Directions.Out)
        {
            SceneObject.IsActive = false;
            return;
        }
        sceneController.OrNull()?.Content.IsActive = true;
        PreviousSceneController.OrNull()?.Content.IsActive = false;
    }
}

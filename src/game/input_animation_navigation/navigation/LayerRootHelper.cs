using DezoCore.Depth;

namespace DezoNavigation.Depth;

/// <summary>
/// Lays out all layers of a scene in one go when the scene is about to be shown, instead of one after the other while it
/// comes in or leaves. Every scene with layers of depth has one.
/// </summary>
public sealed partial class LayerRootHelper : Component
{
    /// <summary>The roots of the scene's trees of layers; one is enough.</summary>
    [SceneData] public Layer?[] RootLayers { get; set; } = [];

    [FindAbove] public partial SceneController? SceneController { get; }

    /// <summary>Lets the layers of a content that is about to be activated come in without moving any others.</summary>
    public static void OnProjectNavigatorWillActivateContent() => Layer.IsLayerRegistrationDisabled = true;

    public static void OnProjectNavigatorDidDeactivateContent() => Layer.IsLayerRegistrationDisabled = false;

    public void EnableCascadingUpdates()
    {
        if (!Layer.IsLayerRegistrationDisabled)
            return;
        Layer.IsLayerRegistrationDisabled = false;
        foreach (Layer? root in RootLayers)
        {
            if (root.Exists())
                Layer.RefreshTree(root);
        }
    }

    public void DisableCascadingUpdates() => Layer.IsLayerRegistrationDisabled = true;

    protected override void Wake()
    {
        if (SceneNavigator.Instance is not { } navigator)
            return;
        navigator.OnSceneWillTransitionOut += OnSceneWillTransitionOut;
        navigator.OnSceneWillTransitionIn += OnSceneWillTransitionIn;
        // A navigation is bringing the scene in.
        if (navigator.IsBusy)
            DisableCascadingUpdates();
    }

    protected override void Destroyed()
    {
        if (SceneNavigator.Instance is not { } navigator)
            return;
        navigator.OnSceneWillTransitionOut -= OnSceneWillTransitionOut;
        navigator.OnSceneWillTransitionIn -= OnSceneWillTransitionIn;
    }

    protected override void Reset()
    {
        if (Transform.Root.SceneObject.FindChild("Layers")?.Find<Layer>() is { } layers)
            RootLayers = [layers];
    }

    void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        if (sceneController.Exists() && sceneController == SceneController)
            DisableCascadingUpdates();
    }

    void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        if (sceneController.Exists() && sceneController == SceneController)
            EnableCascadingUpdates();
    }
}

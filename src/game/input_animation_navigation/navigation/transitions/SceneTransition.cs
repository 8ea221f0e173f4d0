using System.Collections;
using DezoCore.Resources;

namespace DezoNavigation;

/// <summary>
/// What is seen while one scene makes way for the next. A navigation has two: one covers the scene that leaves, the other
/// uncovers the one that arrives. Both hear of every step and act by their own <see cref="Direction"/>; both sleep until
/// their turn, and are gone when the new scene is there.
/// </summary>
public abstract partial class SceneTransition : Component, ISceneTransitionObserver
{
    public enum Directions { In, Out }

    /// <summary>The drawing order of the transition's own camera, above those of the scenes.</summary>
    [SceneData] public int CameraDepth { get; set; }

    /// <summary>The seconds that the transition takes.</summary>
    [SceneData] public float Duration { get; set; }

    /// <summary>The layer of the transition's objects, which no camera but its own shows.</summary>
    [SceneData] public int Layer { get; set; }

    /// <summary>Whether the transition uncovers the scene that arrives or covers the one that leaves. Set by the navigator.</summary>
    public Directions Direction { get; internal set; }

    public virtual void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition) { }
    public virtual void OnSceneDidTransitionIn(SceneController? sceneController, SceneTransition? transition) => SceneObject.Destroy();

    /// <summary>Covers or uncovers the scene; the navigation goes on when it ends.</summary>
    public virtual IEnumerator Run()
    {
        yield return null;
    }

    /// <summary>A sleeping copy of the template that is known by this name; null when there is none.</summary>
    public static SceneTransition? Create(string resourcePath)
    {
        if (NamedResources.Load<SceneObject>(resourcePath) is not { } template)
        {
            Log.Warning($"There is no transition '{resourcePath}'.");
            return null;
        }
        SceneObject copy = template.CopyOffStage();
        copy.IsActive = false;
        Scene.Active.Add(copy);
        return copy.Find<SceneTransition>();
    }

    /// <summary>A copy of the template with that GUID; null when there is none.</summary>
    private protected static T? Create<T>(string guid) where T : SceneTransition
    {
        ResourceReferenceLoaderRequest request = ResourceReferenceLoader.Load<SceneObject>(new ResourceReference { Guid = guid });
        if (request.asset is SceneObject template)
            return template.Copy().Find<T>();
        Log.Warning($"There is no {typeof(T).Name}: {request.error}");
        return null;
    }

    protected override void Reset()
    {
        CameraDepth = 100;
        Duration = 0.5f;
        Layer = 1;
    }
}

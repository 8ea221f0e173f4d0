using System.Collections;
using DezoApp.Content;
using DezoCore.Scenes;
using DezoCore.Submodules;
using DezoEngine;
using DezoNavigation;
using DezoTouch;

namespace DezoApp.Project;

// The way out of a content, to the project or to the error scene. Whatever fails on it is logged, and the next step goes on.
partial class ProjectNavigator
{
    ScreenRotation? m_ScreenRotation;
    bool m_HasNoMainScene;

    /// <summary>Leads to the error scene when a way into a content has failed. It never refuses.</summary>
    public void NavigateToError(ProjectNavigatorError error, string adaptorType, string errorMessage)
    {
        State = ProjectNavigatorState.NavigateToError;
        Begin(nameof(NavigateToError), NavigateToErrorAsync(error.ToString(), adaptorType, errorMessage));
    }

    IEnumerator NavigateToErrorAsync(string error, string adaptorType, string errorMessage)
    {
        SetTouches(true);
        Log.GuardEach(WillNavigateToError, handler => handler(ContentInfo, error, adaptorType, errorMessage));
        ProjectInfo? project = ProjectInfo.Instance;
        yield return ShowScene(project?.NavigateToErrorScene, project?.NavigateToErrorTransition);
        m_ScreenRotation?.Apply();
        m_ScreenRotation = null;
        State = ProjectNavigatorState.Error;
        Log.GuardEach(DidNavigateToError, handler => handler(ContentInfo, error, adaptorType, errorMessage));
        // Without its scene there is no button to leave by.
        if (State != ProjectNavigatorState.Error || IsShown(project?.NavigateToErrorScene))
            yield break;
        if (m_HasNoMainScene)
            Session.Current.GiveUp("neither its title nor its error scene can be shown");
        else
            TryNavigateToProject();
    }

    /// <summary>Leads on when one of the project's own scenes can't be had: to the title, or else to the error scene. Otherwise the scene before it would stay for ever.</summary>
    void LeadOn(SceneReference missing)
    {
        SceneReference mainScene = ProjectInfo.Instance?.MainScene ?? default;
        if (State != ProjectNavigatorState.Project || IsShown(mainScene) || SceneNavigator.Instance is not { } scenes)
            return;
        if (missing == mainScene)
            TellOfMissingMainScene();
        else
            scenes.TryNavigateToScene(mainScene, null, null, null, unloadCurrentScene: true, unloadUnusedAssets: true);
    }

    void TellOfMissingMainScene()
    {
        m_HasNoMainScene = true;
        NavigateToError(ProjectNavigatorError.OdrErrorUnknown, "", "The project's main scene can't be shown.");
    }

    static bool IsShown(SceneReference? scene) =>
        scene is { Guid.Length: > 0 } && SceneNavigator.Instance?.CurrentScene == scene;

    IEnumerator NavigateToProjectAsync()
    {
        if (SceneNavigator.Instance is not { } scenes)
            yield break;
        ContentInfo? contentInfo = ContentInfo;
        SetTouches(false);
        Log.GuardEach(WillNavigateToProject, handler => handler(contentInfo));
        ProjectInfo? project = ProjectInfo.Instance;
        ShowLoadingSpinner(scenes, project?.NavigateToProjectLoadingSpinner, null);
        yield return ShowScene(project?.NavigateToProjectScene, project?.NavigateToProjectTransition);
        if (contentInfo is not null)
            yield return StartRoutine(ExitAsync(contentInfo));

        SceneReference mainScene = project?.MainScene ?? default;
        scenes.LoadScene(mainScene);
        yield return Wait.While(() => scenes.SceneIsComing(mainScene));
        SetTouches(true);
        yield return ShowScene(mainScene, project?.NavigateToProjectTransition);
        if (!IsShown(mainScene))
        {
            TellOfMissingMainScene();
            yield break;
        }
        m_HasNoMainScene = false;
        State = ProjectNavigatorState.Project;
        Log.GuardEach(DidNavigateToProject, handler => handler(contentInfo));
    }

    IEnumerator ExitAsync(ContentInfo contentInfo)
    {
        Log.GuardEach(WillExitFromContent, handler => handler(contentInfo));
        yield return DropLoads(contentInfo);
        Log.Guard(contentInfo.OnProjectNavigatorWillDeactivateContent, contentInfo);
        if (MeshLoader.Instance is { } meshes)
        {
            meshes.CancelAllLoadOperations();
            yield return null;
        }
        Log.Guard(ReleaseAssetBundles, this);
        ContentInfo = null;
        Log.Guard(ApplyDefaultSettings, this);
        yield return Assets.ReleaseUnused();
        Log.Guard(contentInfo.OnProjectNavigatorDidDeactivateContent, contentInfo);
        yield return null;

        yield return StartRoutine(UnloadScenes(contentInfo));
        m_ScreenRotation = null;
        Log.GuardEach(DidExitFromContent, handler => handler(contentInfo));
    }

    /// <summary>Cancels the scenes that a content has sent for, since the bundle in which they lie is about to go. One that is coming in already is waited for.</summary>
    static IEnumerator DropLoads(ContentInfo contentInfo)
    {
        if (SceneNavigator.Instance is not { } scenes)
            yield break;
        foreach (SceneReference scene in scenes.QueuedScenes.ToArray())
        {
            if (scene.AssetBundleName == contentInfo.SceneAssetBundleName)
                scenes.CancelSceneLoad(scene);
        }
        yield return Wait.While(() => scenes.LoadOperationScene.AssetBundleName == contentInfo.SceneAssetBundleName);
    }

    static IEnumerator UnloadScenes(ContentInfo contentInfo)
    {
        foreach (Scene scene in Scene.Loaded.ToArray())
        {
            if (!IsInFolder(scene.Path, contentInfo.SubmodulePath))
                continue;
            SceneReference reference = SceneMap.GetSceneReference(scene.Path);
            if (!string.IsNullOrEmpty(reference.Guid))
                yield return SceneNavigator.Instance?.UnloadScene(reference);
        }
        yield return null;
    }

    /// <summary>Whether a scene belongs to the content with that folder. One without a folder has no scenes: it must not take those of all others with it.</summary>
    static bool IsInFolder(string path, string? folder) =>
        !string.IsNullOrEmpty(folder) && SubmoduleMap.IsInFolder(path, folder);

    /// <summary>Replaces the current scene. A routine can wait until the other one is there, or can't be had.</summary>
    Routine? ShowScene(SceneReference? scene, SceneTransition? transition) => StartRoutine(ShowSceneAsync(scene ?? default, transition.OrNull()));

    static IEnumerator ShowSceneAsync(SceneReference scene, SceneTransition? transition)
    {
        if (SceneNavigator.Instance is not { } scenes)
            yield break;
        // Only when something has failed in the middle of a navigation.
        yield return Wait.While(() => scenes.IsBusy);
        yield return scenes.NavigateToScene(scene, transition?.Copy(), transition?.Copy(), null, unloadCurrentScene: true, unloadUnusedAssets: true);
    }

    void ShowLoadingSpinner(SceneNavigator scenes, SceneObject? template, Func<int>? progress) =>
        Log.Guard(() => SpinnerOfNavigation.Begin(scenes, template, SceneObject, progress), this);

    static void SetTouches(bool areOn) => TouchDispatcher.Instance?.IsEnabled = areOn;
}

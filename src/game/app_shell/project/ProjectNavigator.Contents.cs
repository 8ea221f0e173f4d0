/*
 * Leads into a content: covers the old scene, leaves the previous content, loads the resource
 * bundle, the scene bundle and the main scene in that order, and then shows it.
 * NavigateToContentAsync runs EnterAsync and judges by State how it ended, since a routine returns
 * no value. Known failures go to the error scene on the spot and stop the routine; whatever else
 * ends early is caught by the outer one. ProgressReport is filled along the way and feeds the
 * loading spinner.
 */
using System.Collections;
using DezoApp.Content;
using DezoCore.AssetBundles;
using DezoNavigation;

namespace DezoApp.Project;

// The way into a content.
partial class ProjectNavigator
{
    IEnumerator NavigateToContentAsync(ContentInfo contentInfo)
    {
        // A routine of its own: if it fails, this one goes on and finds that it hasn't arrived.
        yield return StartRoutine(EnterAsync(contentInfo));
        // State still says NavigateToContent only if EnterAsync neither arrived nor turned to
        // another scene, for example because the main scene didn't load.
        if (State != ProjectNavigatorState.NavigateToContent || SceneNavigator.Instance is null)
            yield break;
        // EnterAsync may have stopped before it set this. The error scene's Retry reads it, and
        // with null it would go to the project instead.
        ContentInfo = contentInfo;
        Error = ProjectNavigatorError.OdrErrorUnknown;
        NavigateToError(Error, "", $"{contentInfo} could not be entered.");
    }

    IEnumerator EnterAsync(ContentInfo contentInfo)
    {
        if (SceneNavigator.Instance is not { } scenes)
            yield break;
        SetTouches(false);
        Log.GuardEach(WillNavigateToContent, handler => handler(contentInfo));
        ProjectInfo? project = ProjectInfo.Instance;
        ShowLoadingSpinner(scenes, project?.NavigateToContentLoadingSpinner, () => (int)(ProgressReport.TotalProgress * 100));
        yield return ShowScene(project?.NavigateToContentScene, project?.NavigateToContentTransition);
        // Waits until the scene in between has been shown, and comes before ContentInfo is
        // overwritten, as that still names the content to leave.
        if (ContentInfo is { } previous)
            yield return StartRoutine(ExitAsync(previous));
        else
            yield return Assets.ReleaseUnused();

        // Set before any bundle is loaded, because HasFailed passes it to the handlers.
        ContentInfo = contentInfo;
        m_ScreenRotation = ScreenRotation.Current;
        contentInfo.OnProjectNavigatorWillActivateContent();
        ApplyContentSettings(contentInfo);

        AssetBundleAdaptorType resources = AssetBundleMap.Instance.GetAdaptorType(contentInfo.ResourceAssetBundleName);
        AssetBundleAdaptorType scenesType = AssetBundleMap.Instance.GetAdaptorType(contentInfo.SceneAssetBundleName);
        if (AssetBundleAdaptorType.OnDemandResources == resources || AssetBundleAdaptorType.OnDemandResources == scenesType)
        {
            yield return FindOnDemandResources(contentInfo);
            // FindOnDemandResources can't return a result, so a changed State is the sign that it
            // went to the error scene.
            if (State != ProjectNavigatorState.NavigateToContent)
                yield break;
        }

        Log.GuardEach(NavigateToContentWillLoadAssetBundles, handler => handler(contentInfo));
        // The steps are two bundles and the main scene. With the second bundle half loaded, the
        // total is 1/3 + 0.5/3, about 0.5, and the spinner gets about 50.
        ProgressReport.Count = 3;
        yield return LoadAssetBundle(0, contentInfo.ResourceAssetBundleName, reference => ResourceAssetBundle = reference);
        if (HasFailed(ResourceAssetBundle, resources, resources is AssetBundleAdaptorType.HostedAssetBundle or AssetBundleAdaptorType.CloudContentDelivery))
            yield break;
        yield return LoadAssetBundle(1, contentInfo.SceneAssetBundleName, reference => SceneAssetBundle = reference);
        if (HasFailed(SceneAssetBundle, resources, resources is AssetBundleAdaptorType.HostedAssetBundle))
            yield break;
        Log.GuardEach(NavigateToContentDidLoadAssetBundles, handler => handler(contentInfo, true));
        contentInfo.OnProjectNavigatorDidActivateContent();

        Log.GuardEach(NavigateToContentWillLoadMainScene, handler => handler(contentInfo));
        scenes.LoadScene(contentInfo.MainScene);
        (ProgressReport.Index, ProgressReport.Item) = (2, new LoadSceneProgressReportItem(contentInfo.MainScene));
        // This only waits until the scene is no longer on its way; whether it has arrived is asked
        // next.
        yield return Wait.While(() => scenes.SceneIsComing(contentInfo.MainScene));
        if (!scenes.SceneIsLoaded(contentInfo.MainScene))
        {
            Log.GuardEach(NavigateToContentDidLoadMainScene, handler => handler(contentInfo, false));
            yield break;
        }
        SetTouches(true);
        Log.GuardEach(NavigateToContentDidLoadMainScene, handler => handler(contentInfo, true));
        yield return ShowScene(contentInfo.MainScene, project?.NavigateToContentTransition);
        // State becomes Content only if this scene is really the current one after the transition.
        if (scenes.CurrentScene != contentInfo.MainScene)
            yield break;
        ProgressReport.Reset();
        State = ProjectNavigatorState.Content;
        Log.GuardEach(DidNavigateToContent, handler => handler(contentInfo));
    }

    /// <summary>Looks for the bundles of a content that come on demand. They can be missing as long as there is a network. Otherwise the way ends here, in the error scene.</summary>
    IEnumerator FindOnDemandResources(ContentInfo contentInfo)
    {
        using ResourceQueryYieldInstruction query = new(this, contentInfo.ResourceAssetBundleName, contentInfo.SceneAssetBundleName);
        DebugContext.DezoApp.Info("ProjectNavigator-> Querying For Content Resource Availability.");
        yield return query;
        if (query.IsResourceAvailable)
            yield break;
        using InternetReachabilityYieldInstruction reachability = new(this);
        yield return reachability;
        if (reachability.IsInternetReachable)
            yield break;
        Error = reachability.Error;
        NavigateToError(Error, "", "Internet is not reachable.");
    }

    /// <summary>
    /// An iterator can't have ref or out parameters, so the caller passes a delegate that stores
    /// the reference. It runs before the wait, so the reference is already held in its property
    /// while the bundle loads, and also when loading fails.
    /// </summary>
    IEnumerator LoadAssetBundle(int step, string name, Action<AssetBundleReference> keep)
    {
        DebugContext.DezoApp.Info($"ProjectNavigator-> Finding or creating reference to asset bundle: {name}");
        AssetBundleReference reference = AssetBundleReference.FindOrCreateReference(name);
        reference.Retain();
        keep(reference);
        (ProgressReport.Index, ProgressReport.Item) = (step, new LoadAssetBundleProgressReportItem(reference));
        yield return reference;
        DebugContext.DezoApp.Info($"ProjectNavigator-> Completed finding or creating reference to asset bundle: {name}");
    }

    /// <summary>Goes to the error scene when the bundle isn't there. The references stay until the content is left.</summary>
    bool HasFailed(AssetBundleReference? reference, AssetBundleAdaptorType adaptorType, bool isFromNetwork)
    {
        // No reference, or a null or empty error, counts as success.
        if (reference?.error is not { Length: > 0 } message)
            return false;
        DebugContext.DezoApp.Error(message);
        // Only lack of disk space is final here. For a bundle from the network, the other two give
        // way to an obstacle found below: an unknown error on a carrier network that isn't allowed
        // becomes OdrErrorNoWiFi.
        Error = message switch
        {
            LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError => ProjectNavigatorError.LowDiskSpace,
            AssetBundleAdaptorError.NoInternet => ProjectNavigatorError.OdrErrorNoInternet,
            _ => ProjectNavigatorError.OdrErrorUnknown,
        };
        // The bundle itself may not know that the network is the reason, nor that there is one which may not be used.
        if (Error != ProjectNavigatorError.LowDiskSpace && isFromNetwork && InternetReachabilityYieldInstruction.FindObstacle() is not ProjectNavigatorError.None and var obstacle)
            Error = obstacle;
        // The handlers hear of the failure before the way to the error scene begins.
        Log.GuardEach(NavigateToContentDidLoadAssetBundles, handler => handler(ContentInfo!, false));
        NavigateToError(Error, adaptorType.ToString(), message);
        return true;
    }
}

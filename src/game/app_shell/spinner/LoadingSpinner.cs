using System.Globalization;
using DezoCore.Resources;
using DezoMesh;
using DezoNavigation;
using Stagehand.UI;

namespace DezoApp;

/// <summary>Turns while one scene makes way for the next and, where somebody tells it how far that is, shows a percentage.</summary>
public sealed partial class LoadingSpinner : LoadingIndicator
{
    const string TemplateGuid = "b83dfc0a5ad994b9d9f343a791779993";

    int m_ShownProgress = -1;

    /// <summary>Tells the progress, from 0 to 100. Of several functions, the last one counts.</summary>
    public Func<int>? UpdateProgressImpl { get; set; }

    public bool IsProgressTextEnabled
    {
        get => ProgressText?.IsEnabled ?? false;
        set => ProgressText?.IsEnabled = value;
    }

    [FindAnyBelow] partial MeshAnimator? Animator { get; }
    [FindAnyBelow] partial Label? ProgressText { get; }

    /// <summary>Makes the usual spinner, asleep. None when its template can't be had.</summary>
    public static LoadingSpinner? Create()
    {
        var request = ResourceReferenceLoader.Load(new ResourceReference { Guid = TemplateGuid }, typeof(SceneObject));
        if (!string.IsNullOrEmpty(request.error))
        {
            Log.Error(request.error);
            return null;
        }
        if (request.asset is not SceneObject template)
            return null;
        SceneObject made = template.CopyOffStage();
        made.IsActive = false;
        Scene.Active.Add(made);
        return made.Find<LoadingIndicator>() as LoadingSpinner;
    }

    public override void OnSceneDidTransitionOut(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneDidTransitionOut(sceneController, transition);
        SceneObject.IsActive = true;
        if (Animator is { SceneObject.IsActiveInTree: true } animator)
            animator.Play();
    }

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        FindBelow<WaitingStar>()?.Leave(Transform.Parent);
        SceneObject.IsActive = false;
    }

    protected override void Update()
    {
        if (UpdateProgressImpl is null || ProgressText is not { } text)
            return;
        int progress = UpdateProgressImpl();
        if (progress == m_ShownProgress)
            return;
        m_ShownProgress = progress;
        text.Text = string.Create(CultureInfo.InvariantCulture, $"{progress}%");
    }
}

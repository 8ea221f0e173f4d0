using System.Collections;
using DezoLocalization;
using DezoMesh;
using DezoUtils;

namespace Brenwy;

/// <summary>The title's animation in each language.</summary>
public sealed partial class LocalizedMeshAnimation : LocalizedResourceReference<MeshAnimation>;

/// <summary>Shows the title in the player's language, and anew when that changes.</summary>
public sealed partial class TitleLoader : Component
{
    const string CoLoad = "Load";

    Locale? m_Shown;

    [SceneData] internal LocalizedMeshAnimation? m_LocalizedMeshAnimation;

    /// <summary>The material for what the animator shows without one of its own.</summary>
    [SceneData] internal Material? m_Material;

    /// <summary>Whether there is nothing more to load for this language. That is so, too, when it has no title.</summary>
    public bool IsComplete { get; private set; }

    public CoroutineHelper CoroutineHelper => field ??= new(this);

    public void RefreshTitle()
    {
        IsComplete = false;
        LoadTitle();
    }

    public void LoadTitle()
    {
        CoroutineHelper.StopCoroutine(CoLoad);
        CoroutineHelper.StartCoroutine(CoLoad, LoadAsync());
    }

    protected override void Enabled()
    {
        Locale.OnLocaleDidChange -= OnLocaleDidChange;
        Locale.OnLocaleDidChange += OnLocaleDidChange;
        // It hears of no change while it is off.
        IsComplete &= m_Shown == Locale.Current;
        LoadTitle();
    }

    protected override void Disabled() => Locale.OnLocaleDidChange -= OnLocaleDidChange;

    void OnLocaleDidChange(Locale previous, Locale current) => RefreshTitle();

    IEnumerator LoadAsync()
    {
        if (IsComplete || m_LocalizedMeshAnimation is null)
            yield break;
        m_Shown = Locale.Current;
        LocalizedResourceReferenceLoaderRequest<MeshAnimation> request = m_LocalizedMeshAnimation.LoadAsync();
        yield return request;
        if (request.asset is { } animation)
            Show(animation);
        IsComplete = true;
    }

    void Show(MeshAnimation animation)
    {
        MeshAnimator animator = FindBelow<MeshAnimator>(includeInactive: true) ?? SceneObject.Add<MeshAnimator>();
        animator.SceneObject.IsActive = true;
        bool hadNothingToPlay = animator.Animation is null;
        (animator.Find<MeshAnimationSource>() ?? animator.SceneObject.Add<MeshAnimationSource>()).Animation = animation;
        if (hadNothingToPlay && animator.AutoPlay)
            animator.Play();
        if (m_Material is null)
            return;
        foreach (MeshRenderer renderer in animator.FindAllBelow<MeshRenderer>())
        {
            if (renderer.SharedMaterial is null || renderer.SharedMaterial == MeshAnimatorLayer.UsualMaterial)
                renderer.SharedMaterial = m_Material;
        }
    }
}

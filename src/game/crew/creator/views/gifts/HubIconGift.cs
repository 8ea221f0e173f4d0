using System.Collections;
using DezoAudio;
using DezoCore.Depth;
using DezoCrew.Utils;
using DezoTouch;

namespace DezoCrew.Creator.Views;

/// <summary>Something that lies over an icon until it is touched.</summary>
public interface IViewContentExpansion
{
    bool IsVisible { get; }
    void Hide();
    void Show();
    void OnTouchUp(Touch touch);

    /// <summary>Says on which layer it is drawn while it goes.</summary>
    void SetLayer(Layer layer);
}

/// <summary>A trembling gift in which an icon waits. It swells, bursts, and the icon is there.</summary>
public sealed partial class HubIconGift : Component, IViewContentExpansion
{
    const string GiftOpenAudio = "Open";

    Routine? m_Opening;
    MeshRenderer[]? m_Meshes;
    ParticleSystem[]? m_ParticleSystems;
    ICurveAnimator[]? m_CurveAnimators;
    GiftSquashStretchFollower[]? m_SquashFollowers;
    LayerDepthUpdater[]? m_LayersToUpdate;
    bool m_IsSquashed;

    [SceneData] public partial SceneObject? HubIconToReveal { get; set; }

    /// <summary>Half the time from when the gift bursts until its icon can be tapped, in seconds.</summary>
    [SceneData] public float GiftHideDelay { get; set; } = 0.2f;
    [SceneData] public partial MeshFilter? GiftMesh { get; set; }
    [SceneData] public partial MeshFilter? BowMesh { get; set; }

    /// <summary>What flies out of the gift.</summary>
    [SceneData, FindBelow] public partial ParticleSystem? CircleParticles { get; set; }
    [SceneData, FindBelow] public partial AudioSet? AudioSet { get; set; }
    [SceneData, FindBelow] public partial GiftSquashStretchBehaviour? SquashBehaviourDriver { get; set; }

    /// <summary>True while there is a gift, until it is open and the icon can be touched.</summary>
    public bool IsVisible { get; private set; }

    MeshRenderer[] Meshes => m_Meshes ??= FindAllBelow<MeshRenderer>(includeInactive: true);
    ParticleSystem[] ParticleSystems => m_ParticleSystems ??= FindAllBelow<ParticleSystem>(includeInactive: true);
    ICurveAnimator[] CurveAnimators => m_CurveAnimators ??= FindAllBelow<ICurveAnimator>(includeInactive: true);
    GiftSquashStretchFollower[] SquashFollowers => m_SquashFollowers ??= FindAllBelow<GiftSquashStretchFollower>(includeInactive: true);
    LayerDepthUpdater[] LayersToUpdate => m_LayersToUpdate ??= FindAllBelow<LayerDepthUpdater>(includeInactive: true);

    public void Show()
    {
        if (IsVisible)
            return;
        IsVisible = true;
        HubIconToReveal?.IsActive = false;
        foreach (ParticleSystem particles in ParticleSystems)
            particles.Stop();
        EnableMeshes(true);
        SquashBehaviourDriver?.Trigger();
    }

    public void OnTouchUp(Touch touch) => Hide();

    /// <summary>Opens the gift.</summary>
    public void Hide()
    {
        if (IsVisible && m_Opening is null)
            m_Opening = StartRoutine(Open());
    }

    public void SetLayer(Layer layer)
    {
        foreach (LayerDepthUpdater updater in LayersToUpdate)
            updater.SetDepthTarget(layer);
    }

    /// <summary>Gives the gift its looks.</summary>
    public void SetupGift(Mesh? giftMesh, Mesh? bowMesh, ColorGradient particleColours)
    {
        GiftMesh?.SharedMesh = giftMesh;
        BowMesh?.SharedMesh = bowMesh;
        CircleParticles?.Colors = particleColours;
    }

    public void EnableMeshes(bool isEnabled)
    {
        foreach (MeshRenderer mesh in Meshes)
            mesh.IsEnabled = isEnabled;
    }

    /// <summary>Moves what flies out to the layer that was set, or back.</summary>
    public void UpdateParticleLayers(bool toTarget)
    {
        foreach (LayerDepthUpdater updater in LayersToUpdate)
        {
            if (toTarget)
                updater.AddToTargetLayer();
            else
                updater.AddToPreviousLayer();
        }
    }

    protected override void Wake() => EnableMeshes(IsVisible);

    /// <summary>Ends the opening of a gift at once: whoever leaves meanwhile finds it open.</summary>
    protected override void Disabled()
    {
        if (m_Opening is null)
            return;
        Reveal();
        Finish();
    }

    protected override void Update()
    {
        if (SquashBehaviourDriver is not { } driver)
            return;
        driver.UpdateSquashStretch();
        foreach (GiftSquashStretchFollower follower in SquashFollowers)
            follower.UpdateFollower();
        foreach (ICurveAnimator animator in CurveAnimators)
            animator.UpdateAnimation(driver.CurrentAnimationTimestep);
    }

    IEnumerator Open()
    {
        UpdateParticleLayers(toTarget: true);
        if (SquashBehaviourDriver is { } driver)
        {
            driver.Stop(stopImmediately: true);
            m_IsSquashed = false;
            driver.OnAnimationWillComplete += NoteSquash;
            driver.Trigger();
            while (!m_IsSquashed && driver.IsAnimating)
                yield return null;
        }
        foreach (ParticleSystem particles in ParticleSystems)
            particles.Play();
        AudioSet?.Play(GiftOpenAudio);
        yield return Wait.EndOfFrame;
        Reveal();
        yield return Wait.Seconds(GiftHideDelay);
        SquashBehaviourDriver?.Stop(stopImmediately: true);
        yield return Wait.Seconds(GiftHideDelay);
        Finish();
    }

    void NoteSquash() => m_IsSquashed = true;

    void Reveal()
    {
        HubIconToReveal?.IsActive = true;
        EnableMeshes(false);
    }

    void Finish()
    {
        SquashBehaviourDriver?.OnAnimationWillComplete -= NoteSquash;
        SquashBehaviourDriver?.Stop(stopImmediately: true);
        (IsVisible, m_Opening) = (false, null);
        UpdateParticleLayers(toTarget: false);
    }
}

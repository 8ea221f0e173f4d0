/*
 * Shows the title page and sets up the parts of its TitleViewBase anew at each Repaint. Old click
 * handlers go first, then options and texts are applied, then the buttons whose actions are set
 * are hooked up, and last the localized name starts to load. Until it arrives, the name from the
 * options stands in. Whoever opens the view must set the actions before the repaint that is to use
 * them.
 */
using System.Collections;
using DezoLocalization;
using DezoStore;
using DezoUI;
using Stagehand.UI;

namespace StandaloneStore;

/// <summary>The title page of a build with one title, with the ways into the content and to the pages for parents.</summary>
[ReferenceableView]
public partial class TitleView : AnimatedView
{
    /// <summary>
    /// The load under way, kept so that a new repaint or the end of the view can stop it.
    /// </summary>
    Routine? m_MeshLoad;
    LocalizedMeshReference? m_Title;

    // A button whose action isn't set does nothing.
    public Action? ContinueAction { get; set; }
    public Action? ForParentsAction { get; set; }
    public Action? PrivacyPolicyAction { get; set; }

    TitleViewBase? Parts => Find<TitleViewBase>();

    public override void Repaint()
    {
        base.Repaint();
        TitleViewBase? parts = Parts;
        // Without this, a button whose action has since become null would keep its old handler.
        foreach (Button? button in (Button?[])[parts?.ContinueButton, parts?.ForParentsButton, parts?.PrivacyPolicyButton])
            button?.Clicked = null;
        ApplyVariantOptions();
        ApplyLocalization();
        if (ContinueAction is not null)
            parts?.ContinueButton?.Clicked = Continue;
        // The handler reads the property at the press, so exchanging one action for another needs
        // no repaint, but setting the first one does.
        if (ForParentsAction is not null)
            parts?.ForParentsButton?.Clicked = () => InvokeIfNotBusy(ForParentsAction);
        if (PrivacyPolicyAction is not null)
            parts?.PrivacyPolicyButton?.Clicked = () => InvokeIfNotBusy(PrivacyPolicyAction);

        // An earlier load is stopped so that two of them don't set the same graphic.
        m_MeshLoad?.Stop();
        m_Title = m_Title.OrNull() ?? parts?.AppTitleLocalizedMeshReference;
        if (m_Title is { } title && parts?.AppTitleMesh is { } graphic)
            m_MeshLoad = StartRoutine(LoadTitle(title, graphic));
    }

    protected virtual void ApplyVariantOptions()
    {
        if (StandaloneStoreOptionsUtil.GetCurrentOptions() is not { } options || Parts is not { } parts)
            return;
        parts.ContinueButton?.Find<CapsuleGraphic>()?.Color = options.TitleColor;
        Tint(parts.ContinueButton?.Find<MeshGraphic>(), options.TitleColor);
        Tint(parts.DezoLogoMesh, options.TitleColor);
        // The logo goes together with the name: one option hides both.
        parts.DezoLogoMesh?.SceneObject.IsActive = !options.DisableAppTitle;
        parts.AppTitleMesh?.SceneObject.IsActive = !options.DisableAppTitle;
        if (!options.DisableAppTitle && parts.AppTitleMesh is { } name)
        {
            // Options without a lettered name leave the mesh that the graphic already has.
            name.Mesh = options.AppTitle.OrNull() ?? name.Mesh;
            Tint(name, options.TitleColor);
        }
        parts.PrivacyPolicyButton?.FindBelow<Label>()?.Color = options.FooterTextColor;
    }

    /// <summary>
    /// An empty or null text leaves the label as it is, so the play button is only written on if a
    /// subclass supplies a word.
    /// </summary>
    protected virtual void ApplyLocalization()
    {
        if (GetContinueButtonText() is { Length: > 0 } play)
            SetContinueButtonText(play);
        if (GetForParentsButtonText() is { Length: > 0 } forParents)
            SetForParentsButtonText(forParents);
    }

    /// <summary>The word on the play button. There is none: a child needs no word for it.</summary>
    protected virtual string? GetContinueButtonText() => null;

    protected virtual string? GetForParentsButtonText() => LocalizationUtil.GetString("TitleView.ForParents.Text", "For Parents");
    protected virtual void SetContinueButtonText(string text) => Parts?.ContinueButtonText?.Text = text;
    protected virtual void SetForParentsButtonText(string text) => Parts?.ForParentsButtonText?.Text = text;

    protected override void Destroyed()
    {
        m_MeshLoad?.Stop();
        base.Destroyed();
    }

    /// <summary>
    /// Returns early if the colour is already right, which spares repeated repaints the rebuilding
    /// of the mesh.
    /// </summary>
    static void Tint(MeshGraphic? graphic, Color color)
    {
        if (graphic is null || graphic.Color == color)
            return;
        graphic.Color = color;
        // The graphic keeps its colours with its triangles.
        graphic.RebuildMesh();
    }

    /// <summary>
    /// If no mesh comes of the request, the graphic keeps the one it shows.
    /// </summary>
    static IEnumerator LoadTitle(LocalizedMeshReference title, MeshGraphic graphic)
    {
        LocalizedResourceReferenceLoaderRequest<Mesh> request = title.LoadAsync();
        yield return request;
        if (request.asset is { } mesh)
            graphic.Mesh = mesh;
    }

    /// <summary>
    /// With an animation, the action is handed over as its callback, and whether the view is busy
    /// is asked when that runs, not at the press. Without one, the action is tried at once.
    /// </summary>
    void Continue()
    {
        if (Parts?.TitleViewAnimation is { } animation)
            animation.OnRunAnimation(() => InvokeIfNotBusy(ContinueAction));
        else
            InvokeIfNotBusy(ContinueAction);
    }
}

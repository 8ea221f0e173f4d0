using System.Collections;
using Quillory.Flows;

namespace Quillory.Actions.Portals;

/// <summary>Loads the animations of a portal in this order: how it rests, how it lets out a flyer that waits in it, and how it swallows the flyer.</summary>
public sealed class PortalLoader : ActionLoader
{
    PortalController? m_Portal;
    Flow? m_AppearFlow, m_DisappearFlow;

    private protected override bool IsInUse => m_Portal is { HoldsPlayer: true };

    public static bool IsAppearState(PortalState state) => state is >= PortalState.AppearSnap and <= PortalState.AppearDone;
    public static bool IsDisappearState(PortalState state) => state is >= PortalState.DisappearSnap and <= PortalState.DisappearDone;

    public override IEnumerator Load()
    {
        yield return null;
        if (m_Portal is not { } portal)
            yield break;
        if (portal.IdleAnimator is { IsLoaded: false } idle)
            yield return idle.Load();
        if (portal.State == PortalState.Idle)
            portal.Idle();
        while (IsVisible || IsInUse)
        {
            if (IsAppearState(portal.State) && m_AppearFlow?.Current is { IsSettled: false } exit)
                yield return exit.Load(1);
            else if (m_DisappearFlow?.Next is { IsSettled: false } next)
                yield return next.Load();
            else
                yield return null;
        }
    }

    public override void Unload()
    {
        if (m_Portal is not { } portal)
            return;
        portal.IdleAnimator?.Unload();
        if (portal.State == PortalState.Idle)
            portal.Idle();
        foreach (FlowElement element in m_AppearFlow?.Elements ?? [])
            element.Unload();
        foreach (FlowElement element in m_DisappearFlow?.Elements ?? [])
            element.Unload();
    }

    protected override void Wake()
    {
        m_Portal = FindAbove<PortalController>();
        m_AppearFlow = m_Portal?.SceneObject.FindChild("Container/Appear")?.Find<Flow>();
        m_DisappearFlow = m_Portal?.SceneObject.FindChild("Container/Disappear")?.Find<Flow>();
    }
}

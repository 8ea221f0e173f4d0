namespace Stagehand;

// How being active spreads through the tree. All of it happens inside the call that caused it, and every step can be
// re-entered: a callback may switch off the very object whose callbacks are running. So each loop asks again, after
// every callback, whether there is still a reason to go on, and whoever changes something brings it to its end himself.
partial class SceneObject
{
    internal Scene? m_Scene;

    /// <summary>Whether the components have been told that the object is active in the tree. It lags behind <see cref="IsActiveInTree"/> only while they are being told.</summary>
    internal bool m_IsLive;

    internal void RefreshLife()
    {
        bool live = m_IsActive && !IsLeaving && (Transform.Parent is { } parent ? parent.SceneObject.m_IsLive : m_Scene is not null);
        if (live == m_IsLive)
            return;
        if (live)
            TurnOn();
        else
            TurnOff();
    }

    void TurnOn()
    {
        m_IsLive = true;
        TellComponents(static component => component.RefreshLife());
        TellChildren(static child => child.RefreshLife());
    }

    internal void TurnOff()
    {
        if (!m_IsLive)
            return;
        m_IsLive = false;
        TellComponents(static component =>
        {
            component.RefreshLife();
            component.EndRoutines();
        });
        TellChildren(static child => child.RefreshLife());
    }

    /// <summary>Makes the last callbacks of the object and all below it. All of them stay in the tree until the last one has had its callbacks.</summary>
    void Leave()
    {
        BeginLeaving();
        TellComponents(static component => component.LeaveWithObject());
        TellChildren(static child => child.Leave());
    }

    void TellComponents(Action<Component> tell)
    {
        bool live = m_IsLive;
        for (int i = 0; i < m_Components.Count && m_IsLive == live; i++)
        {
            Component component = m_Components[i];
            tell(component);
            // Callbacks have removed components: begin again, those that know already answer at once.
            if (i >= m_Components.Count || m_Components[i] != component)
                i = -1;
        }
    }

    void TellChildren(Action<SceneObject> tell)
    {
        bool live = m_IsLive;
        for (int i = 0; i < Transform.Children.Count && m_IsLive == live; i++)
        {
            int version = Transform.ChildrenVersion;
            tell(Transform.Children[i].SceneObject);
            if (version != Transform.ChildrenVersion)
                i = -1;
        }
    }
}

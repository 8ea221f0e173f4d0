namespace Stagehand;

/// <summary>All renderers that are on, in the order of the tree, and which of them a camera sees.</summary>
sealed class RendererList
{
    // Objects that are meant to be equally far away can differ in the last digits of their sums.
    const float Step = 0.0001f;
    readonly HashSet<Renderer> m_On = [];
    readonly List<Renderer> m_Changed = [];
    Renderer[] m_InTree = [];
    Renderer[] m_Seen = [];
    ulong[] m_Keys = [];
    int m_TreeVersion = -1;
    int m_Frame = 1;

    public void Add(Renderer renderer)
    {
        m_On.Add(renderer);
        m_TreeVersion = -1;
    }

    public void Remove(Renderer renderer)
    {
        m_On.Remove(renderer);
        m_TreeVersion = -1;
        if (renderer.IsKnownVisible)
            m_Changed.Add(renderer);
    }

    /// <summary>What there is to draw, from back to front. What lies equally far away is in the order of the tree.</summary>
    public ReadOnlySpan<Renderer> Look(uint layers, in Matrix4x4 sceneToCamera, in Matrix4x4 sceneToClip)
    {
        Refresh();
        ViewVolume view = new(sceneToClip);
        Vector3 away = new(sceneToCamera.M13, sceneToCamera.M23, sceneToCamera.M33);
        float offset = sceneToCamera.M43;
        int count = 0;
        for (int i = 0; i < m_On.Count; i++)
        {
            Renderer renderer = m_InTree[i];
            if ((layers >> renderer.SceneObject.Layer & 1) == 0 || renderer.VisibleMesh is null)
                continue;
            Bounds bounds = renderer.Bounds;
            if (!view.Touches(bounds))
                continue;
            renderer.SeenInFrame = m_Frame;
            if (renderer.SharedMaterial is null)
                continue;
            float distance = Vector3.Dot(bounds.Center, away) + offset;
            uint nearness = (uint)(int.MaxValue - (int)MathF.Round(distance / Step));
            m_Keys[count++] = (ulong)nearness << 32 | (uint)i;
        }
        Array.Sort(m_Keys, 0, count);
        for (int i = 0; i < count; i++)
            m_Seen[i] = m_InTree[(uint)m_Keys[i]];
        return m_Seen.AsSpan(0, count);
    }

    /// <summary>Tells the components of each renderer that has come into view or gone out of it with this frame.</summary>
    public void TellVisibility()
    {
        foreach (Renderer renderer in m_On)
        {
            if (renderer.IsKnownVisible != (renderer.SeenInFrame == m_Frame))
                m_Changed.Add(renderer);
        }
        int frame = m_Frame++;
        for (int i = 0; i < m_Changed.Count; i++)
        {
            Renderer renderer = m_Changed[i];
            bool isVisible = renderer.IsOn && renderer.SeenInFrame == frame;
            if (renderer.IsKnownVisible == isVisible)
                continue;
            renderer.IsKnownVisible = isVisible;
            Tell(renderer.SceneObject.m_Components, isVisible);
        }
        m_Changed.Clear();
    }

    static void Tell(List<Component> components, bool isVisible)
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].IsOn && components[i].Overrides(isVisible ? Callbacks.BecameVisible : Callbacks.BecameInvisible))
                components[i].Guard(isVisible ? Component.CallBecameVisible : Component.CallBecameInvisible);
        }
    }

    void Refresh()
    {
        if (m_TreeVersion == Transform.TreeVersion)
            return;
        m_TreeVersion = Transform.TreeVersion;
        if (m_InTree.Length < m_On.Count)
        {
            int size = Math.Max(64, m_On.Count * 2);
            (m_InTree, m_Seen, m_Keys) = (new Renderer[size], new Renderer[size], new ulong[size]);
        }
        int count = 0;
        for (int scene = 0; scene < Scene.Loaded.Count; scene++)
        {
            IReadOnlyList<SceneObject> roots = Scene.Loaded[scene].Roots;
            for (int i = 0; i < roots.Count; i++)
                Collect(roots[i], ref count);
        }
        Array.Clear(m_InTree, count, m_InTree.Length - count);
        Array.Clear(m_Seen);
    }

    void Collect(SceneObject at, ref int count)
    {
        if (!at.m_IsLive)
            return;
        foreach (Component component in at.m_Components)
        {
            if (component is Renderer { IsOn: true } renderer)
                m_InTree[count++] = renderer;
        }
        IReadOnlyList<Transform> children = at.Transform.Children;
        for (int i = 0; i < children.Count; i++)
            Collect(children[i].SceneObject, ref count);
    }
}

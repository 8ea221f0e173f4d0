namespace Stagehand;

/// <summary>Everything that can be seen in a frame, in the order of the tree, and what a camera sees of it.</summary>
sealed class RendererList
{
    // Objects that are meant to be equally far away can differ in the last digits of their sums.
    const float Step = 0.0001f;
    readonly HashSet<Renderer> m_On = [];
    readonly List<Renderer> m_Changed = [];
    readonly List<SubmittedMesh> m_Submitted = [];
    readonly List<PropertyBlock> m_Blocks = [];
    Renderer[] m_InTree = [];
    Tint?[] m_Tints = [];
    ulong[] m_Seen = [];
    int m_InTreeCount, m_SeenCount, m_UsedBlocks;
    int m_TreeVersion = -1;
    int m_Frame = 1;
    bool m_IsOver;

    public void Add(Renderer renderer)
    {
        m_On.Add(renderer);
        ForgetTree();
    }

    public void Remove(Renderer renderer)
    {
        m_On.Remove(renderer);
        ForgetTree();
        if (renderer.IsKnownVisible)
            m_Changed.Add(renderer);
    }

    /// <summary>Has the tree looked through again: something that counts there has come or gone.</summary>
    public void ForgetTree() => m_TreeVersion = -1;

    /// <summary>
    /// Takes away what was submitted for the frame before. Until now it has stayed: somebody may have wanted the picture once more.
    /// </summary>
    public void BeginFrame()
    {
        if (!m_IsOver)
            return;
        m_IsOver = false;
        m_Submitted.Clear();
        m_UsedBlocks = 0;
    }

    public void Submit(in SubmittedMesh mesh)
    {
        BeginFrame();
        if (mesh.Properties is not { IsEmpty: false } properties)
        {
            m_Submitted.Add(mesh with { Properties = null });
            return;
        }
        // The caller goes on with his block; the copies serve again in the next frame.
        if (m_UsedBlocks == m_Blocks.Count)
            m_Blocks.Add(new PropertyBlock());
        PropertyBlock copy = m_Blocks[m_UsedBlocks++];
        copy.CopyFrom(properties);
        m_Submitted.Add(mesh with { Properties = copy });
    }

    /// <summary>
    /// Finds what the camera sees and puts it in order: from back to front, and in the order of the tree where the distance
    /// is the same. What was submitted for this frame comes after the tree.
    /// </summary>
    public void Look(Camera camera, in Matrix4x4 sceneToCamera, in Matrix4x4 sceneToClip)
    {
        Refresh();
        m_SeenCount = 0;
        ViewVolume view = new(sceneToClip);
        Vector3 away = new(sceneToCamera.M13, sceneToCamera.M23, sceneToCamera.M33);
        float offset = sceneToCamera.M43;
        uint layers = camera.Layers;
        for (int i = 0; i < m_InTreeCount; i++)
        {
            // One guard serves the whole walk; a renderer that fails is left out of the picture.
            try
            {
                for (; i < m_InTreeCount; i++)
                {
                    Renderer renderer = m_InTree[i];
                    if ((layers >> renderer.SceneObject.Layer & 1) == 0 || m_Tints[i]?.Color.A <= 0 || !renderer.ShowsAnything)
                        continue;
                    Bounds bounds = renderer.Bounds;
                    if (!view.Touches(bounds))
                        continue;
                    renderer.SeenInFrame = m_Frame;
                    if (renderer.SharedMaterial is not null)
                        See(i, Vector3.Dot(bounds.Center, away) + offset);
                }
            }
            catch (Exception exception)
            {
                Log.Exception(exception, m_InTree[i]);
            }
        }
        for (int i = 0; i < m_Submitted.Count; i++)
        {
            SubmittedMesh mesh = m_Submitted[i];
            if ((layers >> mesh.Layer & 1) == 0 || (mesh.OnlyFor is not null && mesh.OnlyFor != camera) || !mesh.Mesh.Exists())
                continue;
            Bounds bounds = mesh.Mesh.Bounds.Transformed(mesh.LocalToScene);
            if (view.Touches(bounds))
                See(m_InTreeCount + i, Vector3.Dot(bounds.Center, away) + offset);
        }
        m_Seen.AsSpan(0, m_SeenCount).Sort();
    }

    public void AddSeenTo(MeshBatch batch)
    {
        for (int i = 0; i < m_SeenCount; i++)
        {
            int index = (int)(uint)m_Seen[i];
            if (index < m_InTreeCount)
            {
                m_InTree[index].AddTo(batch, m_Tints[index]?.Color ?? Vector4.One);
            }
            else
            {
                SubmittedMesh mesh = m_Submitted[index - m_InTreeCount];
                batch.Add(mesh.Mesh, mesh.LocalToScene, mesh.Material, mesh.Properties, Vector4.One);
            }
        }
    }

    /// <summary>
    /// Ends the frame: the components of each renderer that has come into view, or gone out of it, are told.
    /// </summary>
    public void EndFrame()
    {
        m_IsOver = true;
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

    void See(int index, float distance)
    {
        if (m_SeenCount == m_Seen.Length)
            Array.Resize(ref m_Seen, Math.Max(64, m_SeenCount * 2));
        uint nearness = (uint)(int.MaxValue - (int)MathF.Round(distance / Step));
        m_Seen[m_SeenCount++] = (ulong)nearness << 32 | (uint)index;
    }

    void Refresh()
    {
        if (m_TreeVersion == Transform.TreeVersion)
            return;
        m_TreeVersion = Transform.TreeVersion;
        m_InTreeCount = 0;
        for (int scene = 0; scene < Scene.Loaded.Count; scene++)
        {
            IReadOnlyList<SceneObject> roots = Scene.Loaded[scene].Roots;
            for (int i = 0; i < roots.Count; i++)
                Collect(roots[i], null);
        }
        Array.Clear(m_InTree, m_InTreeCount, m_InTree.Length - m_InTreeCount);
        Array.Clear(m_Tints, m_InTreeCount, m_Tints.Length - m_InTreeCount);
    }

    /// <summary>
    /// Adds the renderers on and below an object. Each object is asked whether it is live: a camera can draw inside any callback, when part
    /// of a tree has been switched and part hasn't.
    /// </summary>
    void Collect(SceneObject at, Tint? tint)
    {
        if (!at.m_IsLive)
            return;
        if (at.m_HasLook)
            CollectLook(at, ref tint);
        IReadOnlyList<Transform> children = at.Transform.Children;
        for (int i = 0; i < children.Count; i++)
            Collect(children[i].SceneObject, tint);
    }

    void CollectLook(SceneObject at, ref Tint? tint)
    {
        int first = m_InTreeCount;
        foreach (Component component in at.m_Components)
        {
            if (component is Tint { IsOn: true } own)
                tint = own;
            if (component is not Renderer { IsOn: true } renderer)
                continue;
            if (m_InTreeCount == m_InTree.Length)
            {
                Array.Resize(ref m_InTree, Math.Max(64, m_InTreeCount * 2));
                Array.Resize(ref m_Tints, m_InTree.Length);
            }
            m_InTree[m_InTreeCount++] = renderer;
        }
        // The tint can stand after the renderer.
        m_Tints.AsSpan(first, m_InTreeCount - first).Fill(tint);
    }
}

/// <summary>A mesh that shows in this frame only. Null for the camera means all of them.</summary>
readonly record struct SubmittedMesh(Mesh Mesh, Matrix4x4 LocalToScene, Material Material, int Layer, Camera? OnlyFor, PropertyBlock? Properties);

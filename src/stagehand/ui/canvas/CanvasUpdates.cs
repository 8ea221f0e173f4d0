namespace Stagehand.UI;

/// <summary>
/// What happens with all canvases once a frame, after the last callbacks and before the picture: layout first, then the
/// triangles of whatever has changed.
/// </summary>
sealed class CanvasUpdates
{
    static readonly PerSession<CanvasUpdates> s_Current = new(static () => new CanvasUpdates());

    // Layouts that change each other's size settle within a few rounds; those that never do must not stop the game.
    const int MaxRounds = 8;
    readonly List<LayoutGroup> m_Groups = [];
    readonly List<Canvas> m_Canvases = [];
    readonly List<Transform> m_LayoutRoots = [];
    readonly Queue<Action> m_Later = [];

    public static CanvasUpdates Current => s_Current.Value;

    /// <summary>Grows whenever graphics, groups or masks come, go or change what lies below them.</summary>
    public int StructureVersion { get; private set; }

    /// <summary>A list that is lent to canvases while they look through their trees.</summary>
    public List<CanvasItem> Found { get; } = [];

    /// <summary>All canvases that are on, the ones in front last.</summary>
    public IReadOnlyList<Canvas> Canvases => m_Canvases;

    public void MarkStructure() => StructureVersion++;

    public void Join(LayoutGroup group) => m_Groups.Add(group);
    public void Leave(LayoutGroup group) => m_Groups.Remove(group);

    public void Join(Canvas canvas)
    {
        m_Canvases.Add(canvas);
        MarkStructure();
    }

    public void Leave(Canvas canvas)
    {
        m_Canvases.Remove(canvas);
        MarkStructure();
    }

    public void MarkLayout(Transform root)
    {
        if (!m_LayoutRoots.Contains(root))
            m_LayoutRoots.Add(root);
    }

    /// <summary>Runs the work after the late callbacks of this frame.</summary>
    public void AfterLateUpdates(Action work) => m_Later.Enqueue(work);

    public void Run()
    {
        while (m_Later.TryDequeue(out Action? work))
            Log.Guard(work);
        for (int i = 0; i < m_Canvases.Count; i++)
            m_Canvases[i].FitView();
        for (int round = 0; round < MaxRounds && FindOutdated(); round++)
            RebuildLayouts();
        m_LayoutRoots.Clear();
        SortCanvases();
        int glyphs = RefreshCanvases();
        // New texts may have needed the room of glyphs that others still show.
        if (glyphs != GlyphAtlas.Current.Version)
            RefreshCanvases();
    }

    /// <summary>Draws the canvases that lie over the screen, after all cameras.</summary>
    public void DrawScreen()
    {
        foreach (Canvas canvas in m_Canvases)
        {
            if (canvas.IsOnScreen)
                canvas.Guard(static canvas => ((Canvas)canvas).Meshes.Draw(canvas.Transform.LocalToScene));
        }
    }

    int RefreshCanvases()
    {
        int glyphs = GlyphAtlas.Current.Version;
        for (int i = 0; i < m_Canvases.Count; i++)
            m_Canvases[i].Guard(static canvas => ((Canvas)canvas).Refresh());
        return glyphs;
    }

    bool FindOutdated()
    {
        for (int i = 0; i < m_Groups.Count; i++)
        {
            if (m_Groups[i].IsOutOfDate)
                Layout.MarkChanged(m_Groups[i].Transform);
        }
        return m_LayoutRoots.Count > 0;
    }

    void RebuildLayouts()
    {
        int count = m_LayoutRoots.Count;
        for (int i = 0; i < count; i++)
        {
            if (m_LayoutRoots[i].IsGone)
                continue;
            try
            {
                Layout.Rebuild(m_LayoutRoots[i]);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, m_LayoutRoots[i]);
            }
        }
        m_LayoutRoots.RemoveRange(0, count);
    }

    void SortCanvases()
    {
        for (int i = 1; i < m_Canvases.Count; i++)
        {
            for (int at = i; at > 0 && m_Canvases[at].IsBehind(m_Canvases[at - 1]); at--)
                (m_Canvases[at], m_Canvases[at - 1]) = (m_Canvases[at - 1], m_Canvases[at]);
        }
        for (int i = 0, rank = 0; i < m_Canvases.Count; i++)
        {
            if (i > 0 && m_Canvases[i - 1].IsBehind(m_Canvases[i]))
                rank++;
            m_Canvases[i].Rank = rank;
        }
    }
}

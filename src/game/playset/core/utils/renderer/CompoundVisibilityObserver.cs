namespace DezoPlayset.Utils.Renderer;

/// <summary>Tells when something that consists of many renderers comes into view, and when the last of it has gone.</summary>
public sealed partial class CompoundVisibilityObserver : Component
{
    readonly HashSet<Stagehand.Renderer> m_VisibleRenderers = [];

    /// <summary>Whether listeners were told last that something is in view.</summary>
    bool m_WasVisible;

    public event Action<CompoundVisibilityObserver>? OnVisibilityChange;

    /// <summary>The observers, one for each renderer. Others count from the next time on that this component is switched on.</summary>
    [SceneData] public VisibilityObserver?[] Observers { get; set; } = [];

    public IReadOnlySet<Stagehand.Renderer> VisibleRenderers => m_VisibleRenderers;
    public bool IsVisible => m_VisibleRenderers.Count > 0;

    /// <summary>Observes every renderer on its object and below it.</summary>
    public void CreateAndConnectObservers() => Observers = Array.ConvertAll(FindAllBelow<Stagehand.Renderer>(), AddObserver);

    /// <summary>Makes sure that the renderer's object has one observer, whether it had none or several, and returns it.</summary>
    public static VisibilityObserver AddObserver(Stagehand.Renderer renderer)
    {
        VisibilityObserver[] known = renderer.FindAll<VisibilityObserver>();
        for (int i = known.Length - 1; i > 0; i--)
            known[i].DestroyNow();
        return known.Length > 0 ? known[0] : renderer.SceneObject.Add<VisibilityObserver>();
    }

    protected override void Enabled()
    {
        m_VisibleRenderers.Clear();
        foreach (VisibilityObserver? observer in Observers)
        {
            if (!observer.Exists())
                continue;
            observer.OnVisibilityChange -= OnReport;
            observer.OnVisibilityChange += OnReport;
            Note(observer);
        }
        Tell();
    }

    protected override void Disabled()
    {
        foreach (VisibilityObserver? observer in Observers)
            observer.OrNull()?.OnVisibilityChange -= OnReport;
    }

    void OnReport(VisibilityObserver observer)
    {
        Note(observer);
        Tell();
    }

    void Note(VisibilityObserver observer)
    {
        if (observer.IsVisible)
            m_VisibleRenderers.Add(observer.Renderer!);
        else if (observer.Renderer is { } renderer)
            m_VisibleRenderers.Remove(renderer);
        else
            m_VisibleRenderers.RemoveWhere(static known => !known.Exists());
    }

    void Tell()
    {
        if (m_WasVisible == IsVisible)
            return;
        m_WasVisible = IsVisible;
        OnVisibilityChange?.Invoke(this);
    }
}

/// <summary>Lets components rest while nobody can see what they do.</summary>
public sealed partial class DisableInvisibleBehaviours : Component
{
    /// <summary>Whether every switch is logged.</summary>
    [SceneData] public bool IsDebugEnabled { get; set; }
    [SceneData] public Component?[] Behaviours { get; set; } = [];
    [SceneData, Find] public partial CompoundVisibilityObserver? Observer { get; set; }

    public void SetBehavioursEnabled(bool isEnabled)
    {
        foreach (Component? behaviour in Behaviours)
        {
            behaviour.OrNull()?.IsEnabled = isEnabled;
            if (IsDebugEnabled)
                Log.Info($"{behaviour} {isEnabled}", behaviour);
        }
    }

    protected override void Enabled() => SetBehavioursEnabled(Observer is { IsVisible: true });

    [ListensTo(nameof(Observer))]
    void OnVisibilityChange(CompoundVisibilityObserver observer) => SetBehavioursEnabled(observer.IsVisible);
}

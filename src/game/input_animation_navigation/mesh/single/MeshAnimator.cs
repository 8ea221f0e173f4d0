namespace DezoEngine;

/// <summary>
/// The older animator, with one mesh for each frame: the flying game is drawn for it, and only that uses it. Everything else plays
/// with <see cref="DezoMesh.MeshAnimator"/>, which knows layers, sounds and both directions.
///
/// Plays a flip-book on the mesh renderer of its object. Frames are counted through all passes of a loop; the index is the
/// frame within one pass. The animation is part of the scene, or comes when it is asked for: see <see cref="Load(int)"/>.
/// </summary>
public sealed partial class MeshAnimator : Component
{
    static readonly PerSession<Material> s_DefaultMaterial = new(static () => new Material(Shaders.VertexColorOpaque, "Default"));

    Cached<MeshFilter> m_MeshFilter;
    Cached<MeshRenderer> m_MeshRenderer;

    /// <summary>The material for renderers that bring none of their own.</summary>
    public static Material DefaultMaterial => s_DefaultMaterial.Value;

    /// <summary>Whether it begins to play by itself, before the first frame.</summary>
    [SceneData] public bool AutoPlay { get; set; }

    /// <summary>The frame that is shown when it wakes.</summary>
    [SceneData] public int DefaultFrame { get; set; }

    /// <summary>How often it plays again: 0 plays once, n as many times more, -1 for ever.</summary>
    [SceneData] public int Loop { get; set => field = Math.Max(value, -1); }

    /// <summary>Who follows the animator. Without one, the first on the same object is taken when it wakes.</summary>
    [SceneData] public IMeshAnimatorDelegate? Delegate { get => field.OrNull(); set; }

    public int CurrentFrame { get; set; }
    public float AccumulatedTime { get; private set; }
    public bool IsPlaying { get; private set; }

    /// <summary>Whether it has played to its end, and not again since.</summary>
    public bool IsComplete { get; private set; }

    public bool IsLoaded => MeshCount > 0;
    public int CurrentIndex => IsLoaded ? CurrentFrame % MeshCount : 0;
    public int LastIndex => Math.Max(0, MeshCount - 1);
    public int LastFrame => IsLoaded ? (Math.Max(Loop, 0) + 1) * MeshCount - 1 : 0;

    /// <summary>The seconds that one pass takes; -1 without an animation.</summary>
    public float Duration => Animation?.Duration ?? -1;

    /// <summary>How far it has played within one pass, from 0 to 1.</summary>
    public float Progress
    {
        get
        {
            if (Duration <= 0)
                return 0;
            if (LastIndex == 0)
                return IsComplete ? 1 : 0;
            return Math.Clamp((float)CurrentIndex / LastIndex + AccumulatedTime / Duration, 0, 1);
        }
    }

    public MeshAsset? SharedMesh => IsLoaded ? Animation!.Meshes[CurrentIndex].OrNull() : null;

    public Bounds Bounds => MeshRenderer.Bounds;

    /// <summary>The box around the animation's content rectangle, in the scene.</summary>
    public Bounds Crop
    {
        get
        {
            if (Animation is not { } animation)
                return default;
            Bounds flat = animation.Crop with { Center = animation.Crop.Center with { Z = 0 }, Extents = animation.Crop.Extents with { Z = 0 } };
            Bounds crop = flat.Transformed(Transform.LocalToScene);
            return new(crop.Center with { Z = Transform.Position.Z }, crop.Extents with { Z = 0 });
        }
    }

    public MeshFilter MeshFilter => m_MeshFilter.Get(this, static self => self.Find<MeshFilter>() ?? self.SceneObject.Add<MeshFilter>())!;
    public MeshRenderer MeshRenderer => m_MeshRenderer.Get(this, static self => self.Find<MeshRenderer>() ?? self.SceneObject.Add<MeshRenderer>())!;

    int MeshCount => Animation?.Meshes.Length ?? 0;

    public void Play()
    {
        if (IsPlaying)
            return;
        (IsComplete, IsPlaying) = (false, true);
        Jump(CurrentFrame == LastFrame ? 0 : CurrentFrame);
        Delegate?.OnMeshAnimatorPlay(this);
        Delegate?.OnMeshAnimatorFrame(this);
    }

    public void Play(int frame)
    {
        Jump(frame);
        Play();
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        (AccumulatedTime, IsPlaying) = (0, false);
        Delegate?.OnMeshAnimatorStop(this);
    }

    public void Stop(int frame)
    {
        Stop();
        Jump(frame);
    }

    /// <summary>Shows the frame and tells nobody.</summary>
    public void Jump(int frame)
    {
        if (Animation is not null)
            (AccumulatedTime, CurrentFrame) = (0, ClampFrame(frame));
        ShowFrame();
    }

    public int ClampFrame(int frame)
    {
        if (!IsLoaded)
            return 0;
        return Loop < 0 ? frame % MeshCount : Math.Min(frame, LastFrame);
    }

    /// <summary>Moves on by that many seconds. While it can't be seen, no time passes for it.</summary>
    public void Step(float time)
    {
        if (!IsPlaying || MeshCount < 2 || !MeshRenderer.IsEnabled)
        {
            AccumulatedTime = 0;
            return;
        }
        float interval = Animation!.Interval;
        if (interval <= 0)
            return;
        AccumulatedTime += time;
        int frames = (int)(AccumulatedTime / interval);
        // Before anybody hears of the frames: whatever comes of that, their time is used up.
        AccumulatedTime -= interval * frames;
        for (; frames > 0 && IsPlaying && IsLoaded; frames--)
        {
            if (Loop >= 0 && CurrentFrame == LastFrame)
            {
                IsComplete = true;
                Stop();
                return;
            }
            CurrentFrame = ClampFrame(CurrentFrame + 1);
            ShowFrame();
            Delegate?.OnMeshAnimatorFrame(this);
        }
    }

    protected override void Wake()
    {
        MeshRenderer.SharedMaterial ??= DefaultMaterial;
        Delegate ??= Find<IMeshAnimatorDelegate>();
        Animation ??= AnimationAsset;
        Jump(DefaultFrame);
    }

    protected override void Start()
    {
        if (AutoPlay)
            Play();
    }

    protected override void Update() => Step(Clock.Delta);

    void ShowFrame() => MeshFilter.SharedMesh = SharedMesh?.Mesh;
}

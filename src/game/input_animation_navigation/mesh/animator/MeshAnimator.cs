namespace DezoMesh;

public enum MeshAnimatorDirection { Forward, Reverse }

public enum MeshAnimatorFramerate
{
    /// <summary>Follows the time: where frames are slow, it leaves some out.</summary>
    Variable,
    /// <summary>Follows the frames: where they are slow, it is slow, too.</summary>
    Fixed,
}

/// <summary>
/// Plays the animation of the <see cref="IMeshAnimatorSource"/> on its object, with one child object for each of its layers,
/// and tells every <see cref="IMeshAnimatorObserver"/> there. Setting a property never starts or stops it.
/// </summary>
public sealed partial class MeshAnimator : Component
{
    [SceneData] int m_CurrentIndex;

    /// <summary>Whether it plays as soon as it wakes.</summary>
    [SceneData] public bool AutoPlay { get; set; }

    /// <summary>Whether it goes on at the other end instead of stopping.</summary>
    [SceneData] public bool IsLoop { get; set; }

    [SceneData] public MeshAnimatorDirection Direction { get; set; }
    [SceneData] public MeshAnimatorFramerate Framerate { get; set; }

    /// <summary>The animation of the source. It is looked up afresh, since a source can get another one at any time.</summary>
    public MeshAnimation? Animation => Find<IMeshAnimatorSource>()?.Animation.OrNull();

    /// <summary>The frame that is shown. Setting it shows nothing and tells nobody; see <see cref="Jump(int)"/>.</summary>
    public int CurrentIndex
    {
        get => m_CurrentIndex;
        set => m_CurrentIndex = Normalize(value);
    }

    public int LastIndex => Math.Max(0, FrameCount - 1);

    public bool IsPlaying { get; private set; }

    /// <summary>Whether it has played to its end, and not again since.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>How long the animation is, in seconds; -1 without one.</summary>
    public float Duration => Animation?.Duration ?? -1;

    /// <summary>How far it has played, from 0 to 1.</summary>
    public float Progress
    {
        get
        {
            if (Duration <= 0)
                return 0;
            if (LastIndex == 0)
                return IsComplete ? 1 : 0;
            return Math.Clamp((float)CurrentIndex / LastIndex + (IsStepping ? ElapsedTime / Duration : 0), 0, 1);
        }
    }

    int FrameCount => Animation?.Frames.Length ?? 0;

    public void Play()
    {
        if (!IsPlaying)
        {
            if (Direction == MeshAnimatorDirection.Forward && CurrentIndex == LastIndex)
                Jump(0);
            else if (Direction == MeshAnimatorDirection.Reverse && CurrentIndex == 0)
                Jump(LastIndex);
            (IsComplete, IsPlaying) = (false, true);
            Tell(static (observer, animator) => observer.OnMeshAnimatorPlay(animator));
        }
        BeginStepping();
    }

    public void Play(int index)
    {
        Jump(index);
        Play();
    }

    public void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        Tell(static (observer, animator) => observer.OnMeshAnimatorStop(animator));
    }

    public void Stop(int frameIndex)
    {
        Stop();
        Jump(frameIndex);
    }

    /// <summary>Shows the current frame again.</summary>
    public void Jump() => Jump(CurrentIndex);

    public void Jump(int index)
    {
        int before = CurrentIndex;
        CurrentIndex = index;
        ShowFrame();
        if (CurrentIndex != before)
            Tell(static (observer, animator) => observer.OnMeshAnimatorJump(animator));
    }

    public void Forward() => Direction = MeshAnimatorDirection.Forward;
    public void Reverse() => Direction = MeshAnimatorDirection.Reverse;

    /// <summary>The frame that an index stands for: the nearest one that there is or, in a loop, the one that comes round.</summary>
    public int Normalize(int index)
    {
        int count = FrameCount;
        if (count == 0)
            return 0;
        return IsLoop ? (index % count + count) % count : Math.Clamp(index, 0, count - 1);
    }

    public float IndexToRatio(int index) => FrameCount == 0 ? 0 : Math.Clamp((float)index / FrameCount, 0, 1);

    public int RatioToIndex(float ratio) => Math.Clamp((int)MathF.Floor(FrameCount * ratio), 0, LastIndex);

    protected override void Wake()
    {
        Pull(false);
        if (AutoPlay)
            Play();
    }

    /// <summary>Goes on from the frame where it stood when it was switched off.</summary>
    protected override void Enabled()
    {
        // Somebody may have begun it before it was on, and that has ended if its object went off again.
        EndStepping();
        if (IsPlaying)
            BeginStepping();
    }

    protected override void Disabled() => EndStepping();

    void Tell(Action<IMeshAnimatorObserver, MeshAnimator> what)
    {
        // By index: it happens in many frames, and an observer may change the list.
        for (int i = 0; i < SceneObject.Components.Count; i++)
        {
            if (SceneObject.Components[i] is not IMeshAnimatorObserver observer)
                continue;
            try
            {
                what(observer, this);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, observer);
            }
        }
    }
}

namespace DezoUtils;

/// <summary>Plays with the scale of its object, frame by frame, around the one that it found.</summary>
public abstract class ScaleFeedback : Component
{
    public Vector3 InitialScale { get; private set; }
    public int FrameCount { get; private protected set; }
    public bool IsInitialized { get; private set; }

    /// <summary>The size that it begins with, as a share of the initial one.</summary>
    private protected virtual float FirstSize => 1;

    /// <summary>Remembers the initial scale, once.</summary>
    public void Init()
    {
        if (IsInitialized)
            return;
        InitialScale = Transform.LocalScale;
        IsInitialized = true;
    }

    /// <summary>Forgets the initial scale, for an object that has been given another one.</summary>
    public void ResetInitialScale() => IsInitialized = false;

    public void Trigger()
    {
        Init();
        FrameCount = 0;
        Transform.LocalScale = InitialScale * FirstSize;
        IsEnabled = true;
    }

    /// <summary>Lets a copy begin with the initial scale when the original is in the middle of its play.</summary>
    protected override void Copied(Component original)
    {
        if (original is ScaleFeedback { IsInitialized: true, IsEnabled: true } busy)
            Transform.LocalScale = busy.InitialScale;
    }
}

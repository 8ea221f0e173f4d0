using DezoMesh.Internal;

namespace DezoMesh;

/// <summary>Whether the animators below are known.</summary>
public enum MeshAnimatorMultiplexerState { Unknown, Generate, Ready }

/// <summary>
/// Shows one of the animators below it and hides the others. Each has a key, the names of the objects that lead to it:
/// "Body.Idle".
/// </summary>
public sealed partial class MeshAnimatorMultiplexer : Component
{
    public delegate void Block(MeshAnimator animator);

    static readonly Block s_Stop = static animator => animator.Stop();
    [SceneData] MeshAnimator? m_Animator;
    MeshAnimator[] m_Animators = [];
    string[] m_Keys = [];
    Dictionary<string, MeshAnimator> m_AnimatorsByKey = [];
    Dictionary<MeshAnimator, string> m_KeysByAnimator = [];

    public MeshAnimatorMultiplexerState State { get; set; }

    /// <summary>The animator that is shown. Setting it shows and hides nothing.</summary>
    public MeshAnimator? Animator
    {
        get => m_Animator = Contains(m_Animator) ? m_Animator : null;
        set => m_Animator = value;
    }

    /// <summary>Only animators on these layers are managed.</summary>
    [SceneData]
    public int LayerMask
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Invalidate();
        }
    }

    public MeshAnimator[] Animators => Checked().m_Animators;

    /// <summary>The keys, in the order of the animators.</summary>
    public string[] Keys => Checked().m_Keys;

    public Dictionary<string, MeshAnimator> AnimatorsByKey => Checked().m_AnimatorsByKey;
    public Dictionary<MeshAnimator, string> KeysByAnimator => Checked().m_KeysByAnimator;

    public bool Contains(MeshAnimator? animator) => animator.Exists() && KeysByAnimator.ContainsKey(animator);
    public bool Contains(string key) => AnimatorsByKey.ContainsKey(key);
    public MeshAnimator? GetAnimator(string key) => AnimatorsByKey.GetValueOrDefault(key).OrNull();
    public string? GetKey(MeshAnimator animator) => KeysByAnimator.GetValueOrDefault(animator);

    /// <summary>Looks for the animators, unless they are known.</summary>
    public void Check()
    {
        if (State == MeshAnimatorMultiplexerState.Unknown)
            Generate();
    }

    /// <summary>Looks for the animators again at the next use.</summary>
    public void Invalidate() => State = MeshAnimatorMultiplexerState.Unknown;

    /// <summary>Shows one animator and hides the others, which go on where they were when they are shown again.</summary>
    public void Solo(MeshAnimator? animator) => Apply(animator, null, null);

    // All others stop those that they hide.
    public void Jump(MeshAnimator? animator) => Apply(animator, static shown => shown.Jump(), s_Stop);
    public void Jump(MeshAnimator? animator, int frame) => Apply(animator, shown => shown.Jump(frame), s_Stop);
    public void Play(MeshAnimator? animator) => Apply(animator, static shown => shown.Play(), s_Stop);
    public void Play(MeshAnimator? animator, int frame) => Apply(animator, shown => shown.Play(frame), s_Stop);
    public void Stop(MeshAnimator? animator) => Apply(animator, s_Stop, s_Stop);
    public void Stop(MeshAnimator? animator, int frame) => Apply(animator, shown => shown.Stop(frame), s_Stop);

    /// <summary>
    /// Shows one animator, and hides all others before. <paramref name="deactivate"/> runs before each is hidden, <paramref
    /// name="activate"/> after the one is shown. An animator that isn't managed counts as none.
    /// </summary>
    public void Apply(MeshAnimator? animator, Block? activate, Block? deactivate)
    {
        animator = Contains(animator) ? animator : null;
        foreach (MeshAnimator other in Animators)
        {
            if (other == animator || !other.Exists())
                continue;
            deactivate?.Invoke(other);
            other.SceneObject.IsActive = false;
        }
        if (animator is not null)
        {
            animator.SceneObject.IsActive = true;
            activate?.Invoke(animator);
        }
        Animator = animator;
    }

    protected override void Wake() => Solo(Animator);

    protected override void Reset() => LayerMask = -1;

    MeshAnimatorMultiplexer Checked()
    {
        Check();
        return this;
    }

    void Generate()
    {
        State = MeshAnimatorMultiplexerState.Generate;
        (m_AnimatorsByKey, m_KeysByAnimator) = ([], []);
        foreach (MeshAnimator animator in FindAllBelow<MeshAnimator>(includeInactive: true))
        {
            string key = ObjectPath.Between(SceneObject, animator.SceneObject, '.');
            if (key == "" || !LayerMaskExtensions.Contains(LayerMask, animator))
                continue;
            if (m_AnimatorsByKey.TryAdd(key, animator))
                m_KeysByAnimator.Add(animator, key);
            else
                Log.Warning($"[MeshAnimatorMultiplexer] '{Name}' has two animators with the key {key}; only the first can be shown.", this);
        }
        m_Animators = [.. m_KeysByAnimator.Keys];
        m_Keys = [.. m_KeysByAnimator.Values];
        State = MeshAnimatorMultiplexerState.Ready;
        Solo(Animator);
    }
}

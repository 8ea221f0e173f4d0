/*
 * Carries the physics values of a content to and from one shared instance in s_InForce, which
 * stands for what holds now. Push copies an instance into it and hands the layer pairs to
 * Triggers.Current; Pull goes the other way. CreateDefaultDynamicsManager pulls a snapshot, which
 * has to happen before a content pushes its own settings, or the usual ones are lost.
 */
namespace DezoApp.Content;

/// <summary>
/// The physics of bodies in space while a content runs. The engine itself only asks which layers meet; the other values are
/// for whoever moves bodies.
/// </summary>
public sealed partial class DynamicsManager : EngineSettings
{
    static readonly PerSession<DynamicsManager?> s_Default = new();
    static readonly PerSession<DynamicsManager> s_InForce = new(MakeUsual);

    [SceneData] internal Vector3 m_Gravity;
    [SceneData] internal DataAsset? m_DefaultMaterial;
    [SceneData] internal float m_BounceThreshold;
    [SceneData] internal float m_SleepThreshold;
    [SceneData] internal float m_DefaultContactOffset;
    [SceneData] internal int m_SolverIterationCount;
    [SceneData] internal bool m_QueriesHitTriggers;
    [SceneData] internal bool m_EnableAdaptiveForce;
    [SceneData] internal int[] m_LayerCollisionMatrix = LayerCollisionMatrix.Empty();

    /// <summary>The settings as they were when the game began.</summary>
    public static DynamicsManager? DefaultDynamicsManager
    {
        get => s_Default.Value;
        set => s_Default.Value = value;
    }

    /// <summary>
    /// Only the first call takes a snapshot; later ones keep it, even when other settings hold by
    /// then.
    /// </summary>
    public static void CreateDefaultDynamicsManager() => DefaultDynamicsManager ??= Snapshot<DynamicsManager>(nameof(DefaultDynamicsManager));

    public void IgnoreLayerCollision(int layer1, int layer2, bool ignore) => LayerCollisionMatrix.Ignore(m_LayerCollisionMatrix, layer1, layer2, ignore);

    public bool GetIgnoreLayerCollision(int layer1, int layer2) => LayerCollisionMatrix.Ignores(m_LayerCollisionMatrix, layer1, layer2);

    public override void Pull()
    {
        Take(s_InForce.Value);
        // Comes after Take, which replaces the whole matrix: for the pairs, what the engine says
        // now wins over what was pushed last.
        LayerCollisionMatrix.ForEachPair((a, b) => IgnoreLayerCollision(a, b, Triggers.Current.IgnoredLayers[a, b]));
    }

    public override void Push()
    {
        s_InForce.Value.Take(this);
        // The pairs come with a <= b, a layer with itself included, so each of the 528 is written
        // once, as [a, b].
        LayerCollisionMatrix.ForEachPair((a, b) => Triggers.Current.IgnoredLayers[a, b] = GetIgnoreLayerCollision(a, b));
    }

    protected override void Reset() => m_LayerCollisionMatrix = LayerCollisionMatrix.Empty();

    void Take(DynamicsManager from)
    {
        m_Gravity = from.m_Gravity;
        m_BounceThreshold = from.m_BounceThreshold;
        m_SleepThreshold = from.m_SleepThreshold;
        m_DefaultContactOffset = from.m_DefaultContactOffset;
        m_SolverIterationCount = from.m_SolverIterationCount;
        m_QueriesHitTriggers = from.m_QueriesHitTriggers;
        // Copied, so that a later IgnoreLayerCollision on one instance doesn't reach into the
        // other.
        m_LayerCollisionMatrix = [.. from.m_LayerCollisionMatrix];
    }

    static DynamicsManager MakeUsual() => new()
    {
        m_Gravity = new(0, -9.81f, 0),
        m_BounceThreshold = 2,
        m_SleepThreshold = 0.005f,
        m_DefaultContactOffset = 0.01f,
        m_SolverIterationCount = 6,
        m_QueriesHitTriggers = true,
        m_LayerCollisionMatrix = LayerCollisionMatrix.Full(),
    };
}

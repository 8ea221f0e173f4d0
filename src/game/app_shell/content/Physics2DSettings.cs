/*
 * Holds the values for flat physics and moves them between a content's instance and the shared one
 * in s_InForce. Push and Pull are the same copy, made by Take in opposite directions, and neither
 * hands anything to the engine. The shared instance starts out from MakeUsual. The snapshot of
 * CreateDefaultPhysics2DSettings keeps what held when it was taken, so that pushing it later
 * undoes what a content pushed.
 */
namespace DezoApp.Content;

/// <summary>The physics of flat bodies while a content runs. The engine moves none by itself; the values are for whoever does.</summary>
public sealed partial class Physics2DSettings : EngineSettings
{
    static readonly PerSession<Physics2DSettings?> s_Default = new();
    /// <summary>
    /// Push writes into this instance and doesn't put the pushed one in its place, so an asset can
    /// change afterwards without changing what holds.
    /// </summary>
    static readonly PerSession<Physics2DSettings> s_InForce = new(MakeUsual);

    [SceneData] internal Vector2 m_Gravity;
    [SceneData] internal DataAsset? m_DefaultMaterial;
    [SceneData] internal int m_VelocityIterations;
    [SceneData] internal int m_PositionIterations;
    [SceneData] internal float m_VelocityThreshold;
    [SceneData] internal float m_MaxLinearCorrection;
    [SceneData] internal float m_MaxAngularCorrection;
    [SceneData] internal float m_MaxTranslationSpeed;
    [SceneData] internal float m_MaxRotationSpeed;

    /// <summary>The distance at which two bodies count as touching.</summary>
    [SceneData] internal float m_MinPenetrationForPenalty;

    [SceneData] internal float m_BaumgarteScale;
    [SceneData] internal float m_BaumgarteTimeOfImpactScale;
    [SceneData] internal float m_TimeToSleep;
    [SceneData] internal float m_LinearSleepTolerance;
    [SceneData] internal float m_AngularSleepTolerance;
    [SceneData] internal bool m_QueriesHitTriggers;
    [SceneData] internal bool m_QueriesStartInColliders;
    [SceneData] internal bool m_ChangeStopsCallbacks;
    /// <summary>
    /// No bit is set in a new instance, so it ignores every pair until somebody fills the matrix.
    /// </summary>
    [SceneData] internal int[] m_LayerCollisionMatrix = LayerCollisionMatrix.Empty();

    /// <summary>The settings as they were when the game began.</summary>
    public static Physics2DSettings? DefaultPhysics2DSettings
    {
        get => s_Default.Value;
        set => s_Default.Value = value;
    }

    /// <summary>
    /// Has to run before the first content pushes its settings, since Snapshot pulls whatever holds
    /// at that moment.
    /// </summary>
    public static void CreateDefaultPhysics2DSettings() => DefaultPhysics2DSettings ??= Snapshot<Physics2DSettings>(nameof(DefaultPhysics2DSettings));

    /// <summary>
    /// The order of the layers doesn't matter: (5, 2, true) and (2, 5, true) both clear bit 5 of
    /// row 2. Both have to be from 0 to 31, as the smaller one picks the row and a shift by more
    /// than 31 wraps round to another layer's bit.
    /// </summary>
    public void IgnoreLayerCollision(int layer1, int layer2, bool ignore) => LayerCollisionMatrix.Ignore(m_LayerCollisionMatrix, layer1, layer2, ignore);

    /// <summary>
    /// True when the bit is clear: with row 2 at -1, layers 2 and 5 meet and this is false.
    /// </summary>
    public bool GetIgnoreLayerCollision(int layer1, int layer2) => LayerCollisionMatrix.Ignores(m_LayerCollisionMatrix, layer1, layer2);

    public override void Pull() => Take(s_InForce.Value);

    public override void Push() => s_InForce.Value.Take(this);

    protected override void Reset() => m_LayerCollisionMatrix = LayerCollisionMatrix.Empty();

    /// <summary>
    /// A value that is to come and go with a content has to be copied here, as both Pull and Push
    /// rely on it.
    /// </summary>
    void Take(Physics2DSettings from)
    {
        m_Gravity = from.m_Gravity;
        m_VelocityIterations = from.m_VelocityIterations;
        m_PositionIterations = from.m_PositionIterations;
        m_VelocityThreshold = from.m_VelocityThreshold;
        m_MaxLinearCorrection = from.m_MaxLinearCorrection;
        m_MaxAngularCorrection = from.m_MaxAngularCorrection;
        (m_MaxTranslationSpeed, m_MaxRotationSpeed) = (from.m_MaxTranslationSpeed, from.m_MaxRotationSpeed);
        m_MinPenetrationForPenalty = from.m_MinPenetrationForPenalty;
        m_BaumgarteScale = from.m_BaumgarteScale;
        m_BaumgarteTimeOfImpactScale = from.m_BaumgarteTimeOfImpactScale;
        m_TimeToSleep = from.m_TimeToSleep;
        m_LinearSleepTolerance = from.m_LinearSleepTolerance;
        m_AngularSleepTolerance = from.m_AngularSleepTolerance;
        (m_QueriesHitTriggers, m_QueriesStartInColliders) = (from.m_QueriesHitTriggers, from.m_QueriesStartInColliders);
        m_LayerCollisionMatrix = [.. from.m_LayerCollisionMatrix];
    }

    /// <summary>
    /// The full matrix has -1 in each row, so all layers meet until a content pushes its own.
    /// </summary>
    static Physics2DSettings MakeUsual() => new()
    {
        m_Gravity = new(0, -9.81f),
        m_VelocityIterations = 8,
        m_PositionIterations = 3,
        m_VelocityThreshold = 1,
        m_MaxLinearCorrection = 0.2f,
        m_MaxAngularCorrection = 8,
        m_MaxTranslationSpeed = 100,
        m_MaxRotationSpeed = 360,
        m_MinPenetrationForPenalty = 0.01f,
        m_BaumgarteScale = 0.2f,
        m_BaumgarteTimeOfImpactScale = 0.75f,
        m_TimeToSleep = 0.5f,
        m_LinearSleepTolerance = 0.01f,
        m_AngularSleepTolerance = 2,
        m_QueriesHitTriggers = true,
        m_QueriesStartInColliders = true,
        m_LayerCollisionMatrix = LayerCollisionMatrix.Full(),
    };
}

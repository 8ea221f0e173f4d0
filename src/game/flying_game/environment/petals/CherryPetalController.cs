using DezoUtils;

namespace Quillory.Environment;

/// <summary>
/// A petal that springs away from the flyer, flutters down like a pendulum and vanishes after a few seconds. It works out where it
/// goes with each frame, and goes there when its dispenser says so.
/// </summary>
public sealed partial class CherryPetalController : Component, IComponentPoolElement
{
    /// <summary>How far the petal sways to either side, in degrees, and how far above it is the point about which it sways, in metres.</summary>
    const float SwayAngle = 20, SwayHeight = 0.5f;

    /// <summary>In seconds.</summary>
    const float ShrinkDuration = 0.5f;

    enum Stage { Resting, Fluttering, Flattening, Shrinking }

    Stage m_Stage;
    Cached<Transform> m_MeshTransform;
    Vector3 m_Step, m_BurstDirection, m_ShrinkFrom;
    bool m_IsBurstGrowing;
    float m_FlipScale, m_FlipTime, m_SwayMiddle, m_SwayTime, m_TimeLeft;
    int m_FrameOfPlay;

    public bool IsActive { get; private set; }

    /// <summary>How fast the petal falls, in metres a second; <see cref="Burst"/> is how fast it flies to the side.</summary>
    public float Gravity { get; private set; }
    public float Burst { get; private set; }

    public IComponentPool? Pool { get; private set; }

    /// <summary>Where the petal will be with its next update. That is kept as a step: the land can come round in between.</summary>
    public Vector3 UpdatePosition => Transform.Position + m_Step;
    public Vector3 UpdateScale { get; private set; }
    public Quaternion UpdateRotation { get; private set; } = Quaternion.Identity;

    Transform MeshTransform => m_MeshTransform.Get(this, static self => (self.SceneObject.FindChild("Mesh") ?? self.SceneObject).Transform)!;
    MeshRenderer? MeshRenderer => MeshTransform.SceneObject.Find<MeshRenderer>();

    public void OnDepool(IComponentPool pool)
    {
        Pool = Pool.OrNull() ?? pool;
        MeshRenderer?.IsEnabled = true;
        UpdateScale = MeshTransform.LocalScale = new(Chance.Range(0.75f, 1));
        m_Step = Vector3.Zero;
        UpdateRotation = Transform.Rotation;
        IsActive = true;
    }

    public void OnRepool(IComponentPool pool) => Rest();

    public void Play()
    {
        MeshTransform.Angles = new(0, Chance.Happens(0.5f) ? 180 : 0, 0);
        Gravity = 0;
        Burst = 0;
        m_IsBurstGrowing = true;
        m_BurstDirection = -Transform.Right;
        (m_FlipScale, m_FlipTime) = (MeshTransform.LocalScale.Y, Chance.Range(0, 2f));
        // The petal sways about a point above it, so its mesh hangs below its object.
        (m_SwayMiddle, m_SwayTime) = (Transform.Angles.Z, Chance.Range(0, 2));
        MeshTransform.Position -= new Vector3(0, SwayHeight, 0);
        m_Stage = Stage.Fluttering;
        m_TimeLeft = Chance.Range(3f, 4f);
        m_FrameOfPlay = Clock.Frame;
        Drift();
        // The way up to that point takes the place of its first step.
        m_Step = new(0, SwayHeight, 0);
    }

    /// <summary>Moves the petal as it has worked out for this frame.</summary>
    public void UpdateCherryPetal()
    {
        if (!IsActive)
            return;
        Transform.Position += m_Step;
        m_Step = Vector3.Zero;
        MeshTransform.LocalScale = UpdateScale;
        Transform.Rotation = UpdateRotation;
    }

    protected override void Wake() => Rest();

    protected override void Update()
    {
        if (m_Stage == Stage.Resting || Clock.Frame == m_FrameOfPlay)
            return;
        Drift();
        Vanish();
    }

    void Rest()
    {
        MeshRenderer?.IsEnabled = false;
        MeshTransform.LocalPosition = Vector3.Zero;
        (m_Stage, IsActive) = (Stage.Resting, false);
    }

    void Drift()
    {
        Fall();
        Fly();
        if (m_Stage == Stage.Fluttering)
            Flip();
        Sway();
    }

    void Fall()
    {
        m_Step = new(0, -Clock.Delta * Gravity, 0);
        Gravity = MathF.Min(Gravity + 0.01f, 1);
    }

    /// <summary>Lets the petal fly to the side. As long as it does, it doesn't fall.</summary>
    void Fly()
    {
        if (!m_IsBurstGrowing && Burst <= 0)
            return;
        m_Step = m_BurstDirection * (Clock.Delta * Burst);
        Burst = m_IsBurstGrowing ? Burst + 0.7f : Math.Clamp(Burst - 0.1f, 0, 2);
        m_IsBurstGrowing &= Burst < 2;
    }

    void Flip()
    {
        UpdateScale = MeshTransform.LocalScale with { Y = m_FlipScale * (MathF.Sin(7 * m_FlipTime) + 1) / 2 };
        m_FlipTime += Clock.Delta;
    }

    void Sway()
    {
        UpdateRotation = Angles.ToRotation(0, 0, m_SwayMiddle + SwayAngle * MathF.Sin(2 * m_SwayTime));
        m_SwayTime += Clock.Delta;
    }

    void Vanish()
    {
        Vector3 scale = MeshTransform.LocalScale;
        if (m_Stage == Stage.Fluttering && (m_TimeLeft -= Clock.Delta) <= 0)
            m_Stage = Stage.Flattening;
        if (m_Stage == Stage.Flattening)
        {
            UpdateScale = scale with { Y = scale.Y + 0.1f };
            if (scale.Y < scale.X)
                return;
            m_Stage = Stage.Shrinking;
            m_TimeLeft = ShrinkDuration;
            m_ShrinkFrom = scale;
        }
        if (m_Stage != Stage.Shrinking)
            return;
        UpdateScale = m_ShrinkFrom * MathF.Max(0, m_TimeLeft / ShrinkDuration);
        if (m_TimeLeft <= 0)
            Pool.OrNull()?.Repool(this);
        m_TimeLeft -= Clock.Delta;
    }
}

using DezoPlayset.Spots.Common;

namespace DezoPlayset.Effects.Scaling;

/// <summary>Brings its object to a size as a spring would. A push makes it pop or squash on the way.</summary>
public sealed partial class ScaleController : Component
{
    /// <summary>Differences that nobody sees, for sizes and for squares of velocities near 0.</summary>
    const float Smallest = 1e-6f, SmallestSquared = 1e-12f;

    RestingValue<Vector2> m_Target;

    /// <summary>Raised in each step in which the object rests at its target size.</summary>
    public event Action<ScaleController, Vector2>? OnTargetScaleReached;

    /// <summary>The part of the way left that a step adds to the velocity.</summary>
    [SceneData] public float Response { get; set; }

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>The size to which the object is brought: the one that it has when the component comes on, until another is set.</summary>
    public Vector2 Target { get => m_Target.Value; set => m_Target.Value = value; }

    /// <summary>The change of size in a step.</summary>
    public Vector2 Velocity { get; set; }

    public Vector2 Current { get => Transform.LocalScale.AsVector2(); set => Transform.LocalScale = new(value, 1); }

    /// <summary>Changes the size by one step.</summary>
    public void UpdateController()
    {
        UpdateScale(Response, Damping);
        CheckTarget();
    }

    public void UpdateScale(float response, float damping)
    {
        Velocity += (Target - Current) * response;
        Current += Velocity;
        m_Target.Leave(Current);
        Velocity *= 1 - damping;
    }

    /// <summary>Tells those who listen when the size has come to its target. Only for them it arrives exactly.</summary>
    public void CheckTarget()
    {
        if (OnTargetScaleReached is not { } reached || !IsClose(Current.X, Target.X) || !IsClose(Current.Y, Target.Y) || Velocity.LengthSquared() > SmallestSquared)
            return;
        Current = Target;
        reached(this, Current);
    }

    public void AddImpulse(Vector2 impulse) => Velocity += impulse;

    protected override void Enabled() => m_Target.Find(Current);

    protected override void Copied(Component original) => m_Target = ((ScaleController)original).m_Target;

    static bool IsClose(float a, float b) => Math.Abs(a - b) <= Math.Max(Smallest * Math.Max(Math.Abs(a), Math.Abs(b)), SmallestSquared);
}

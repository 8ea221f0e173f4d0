using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>The turning part of something that can be spun.</summary>
public abstract partial class Spindle : Component
{
    [Find] public partial Grabbable? Grabbable { get; }
    [Find] public partial Rotatable? Rotatable { get; }
    [Find] public partial TouchArea? TouchArea { get; }

    public Camera? Camera => TouchArea?.Camera;
}

/// <summary>Turns a spindle: fingers that go round its pivot spin it, and so does whatever flies or is carried past it.</summary>
public abstract partial class SpindleDriver : SpotDriver
{
    /// <summary>The socket for what flies past the spindle.</summary>
    [SceneData] public partial Socket? AirSocket { get; set; }

    /// <summary>The socket for what fingers carry past the spindle.</summary>
    [SceneData] public partial Socket? HandSocket { get; set; }

    /// <summary>The part of the speed that is lost in each step.</summary>
    [SceneData] public float Friction { get; set; } = 0.01f;

    /// <summary>How fast the spindle turns at most, in degrees for a step.</summary>
    [SceneData] public float MaxAngularVelocity { get; set; } = 15;

    /// <summary>The distance from the pivot up to which a push has its full effect.</summary>
    public float InnerRadius => Turned?.Rotatable?.LocalLength ?? 0;

    /// <summary>The distance from the pivot from which on a push has no effect.</summary>
    public float OuterRadius => 2 * InnerRadius;

    protected abstract Spindle? Turned { get; }

    public override void UpdateDriver()
    {
        if (Turned is not { Rotatable: { } body } spindle)
            return;
        ApplyTorque(AirSocket);
        ApplyTorque(HandSocket);
        if (spindle.Grabbable is { IsGrabbed: true } grabbable)
            ApplyTorque(grabbable);
        float limit = MaxAngularVelocity * Angles.ToRadians;
        body.AngularVelocity = Math.Clamp(body.AngularVelocity, -limit, limit) * (1 - Friction);
        body.ApplyVelocity();
    }

    public void ApplyTorque(Moveable moveable) => ApplySceneTorque(moveable.Position - moveable.Velocity, moveable.Position);

    public void ApplyTorque(Grabbable grabbable)
    {
        if (Turned?.Camera is not { } camera || grabbable.Touch is not { } touch)
            return;
        ApplySceneTorque(camera.ScreenToScene(touch.PreviousPosition.AsVector3()).AsVector2(), camera.ScreenToScene(touch.Position.AsVector3()).AsVector2());
    }

    /// <summary>Turns the spindle with something that goes from one point to another, both seen from the spindle.</summary>
    public void ApplyTorque(Vector2 from, Vector2 to)
    {
        float angle = GetSignedAngle(from, to) * Angles.ToRadians;
        Turned?.Rotatable?.ApplyTorque(angle * GetFalloff(from, to, InnerRadius, OuterRadius) * Clock.Delta);
    }

    /// <summary>The angle from one direction to another, in degrees; to the left is positive.</summary>
    public static float GetSignedAngle(Vector2 from, Vector2 to) =>
        MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to)) * Angles.ToDegrees;

    /// <summary>The part of a push that is felt, by the farther of its two points.</summary>
    public static float GetFalloff(Vector2 from, Vector2 to, float inner, float outer) =>
        1 - Math.Clamp((Math.Max(from.Length(), to.Length()) - inner) / (outer - inner), 0, 1);

    protected override void Wake()
    {
        string name = GetType().Name;
        if (Turned?.Camera is null)
            Log.Warning($"{name}.Spindle.Camera is missing!", this);
        if (AirSocket is null)
            Log.Warning($"{name}.AirSocket is missing!", this);
        if (HandSocket is null)
            Log.Warning($"{name}.HandSocket is missing!", this);
    }

    void ApplyTorque(Socket? socket)
    {
        foreach (ISocketable piece in socket?.GetContents() ?? [])
        {
            if (MoveableUtil.GetMoveable(piece) is { } moveable)
                ApplyTorque(moveable);
        }
    }

    void ApplySceneTorque(Vector2 from, Vector2 to)
    {
        if (Turned?.Transform is { } frame)
            ApplyTorque(frame.ToLocalPoint(from.AsVector3()).AsVector2(), frame.ToLocalPoint(to.AsVector3()).AsVector2());
    }
}

public sealed class Spinner : Spindle;

public sealed partial class SpinnerDriver : SpindleDriver
{
    [SceneData, FindAnyBelow] public partial Spinner? Spindle { get; set; }

    protected override Spindle? Turned => Spindle;
}

public sealed class SpinningRotatable : Spindle;

public sealed partial class SpinningRotatableDriver : SpindleDriver
{
    [SceneData, FindAnyBelow] public partial SpinningRotatable? Spindle { get; set; }

    protected override Spindle? Turned => Spindle;
}

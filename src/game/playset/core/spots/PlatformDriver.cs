using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>Drives a place that hangs on a spring: whatever lands there pushes it down, and it comes back to where its machine wants it.</summary>
public abstract partial class PlatformDriver : SpotDriver
{
    /// <summary>The distance from the goal, in scene units, and the speed below which the spring rests, since nobody sees them.</summary>
    const float Smallest = 1e-4f;

    [SceneData] public float Mass { get; set => field = Math.Max(IMass.Smallest, value); } = 1;
    [SceneData] public float SpringStiffness { get; set; }

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float SpringDamping { get; set; }

    [Find] public partial SnappingForce? SnappingForce { get; }

    public Socket? Socket => SnappingForce is { Sockets: [{ } socket, ..] } ? socket.OrNull() : null;
    private protected Moveable? Platform => Socket?.Find<Moveable>();

    /// <summary>Moves the platform one step towards a goal.</summary>
    /// <param name="goal">Seen from the platform's parent.</param>
    private protected void MovePlatform(Vector2 goal)
    {
        if (Platform is not { } platform)
            return;
        Vector2 way = goal - platform.LocalPosition;
        if (way.Length() < Smallest && platform.LocalVelocity.Length() < Smallest)
            return;
        platform.LocalVelocity *= 1 - SpringDamping;
        platform.LocalVelocity += way * SpringStiffness / Mass;
        platform.ApplyVelocity();
    }

    /// <summary>Pushes the platform upwards, with that speed in the scene.</summary>
    private protected void PushPlatform(float speed) => Platform?.Velocity += new Vector2(0, speed);

    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 point) => PushPlatform(force.Y / Mass);
}

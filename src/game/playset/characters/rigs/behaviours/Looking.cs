using DezoEasing;
using DezoPlayset.Core;
using DezoPlayset.Looking;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>Turns to a target for as long as it is active.</summary>
public interface ILookBehaviour : IRigBehaviour
{
    ILookTarget? Target { get; set; }
}

/// <summary>How heads and eyes turn.</summary>
static class Looking
{
    /// <summary>Points from the face to its target; as long as 1 from the given distance on. Without a target it is nothing.</summary>
    public static Vector2 LookVector(Face face, ILookTarget? target, float maxDistance)
    {
        if (target is null || maxDistance <= 0)
            return Vector2.Zero;
        Vector2 way = (target.Position - face.Position) / maxDistance;
        return way / Math.Max(1, way.Length());
    }

    /// <summary>How far the head tilts, in degrees. A face that is seen from the front only tilts when it looks up or down to one side.</summary>
    public static float HeadTilt(Vector2 look, float limit) => Sine.EaseInOut(0, 1, look.Length()) * limit * MathF.Sin(2 * MathF.Atan2(look.Y, look.X));

    /// <summary>Turns the head a part of the way to its tilt. The angle at which its spring rests turns along, so that the spring adds only its own swing.</summary>
    public static void TurnHead(RotationSpring spring, float tilt, float response)
    {
        float way = (tilt - spring.RestAngle) * response;
        spring.RestAngle += way;
        spring.Rotatable?.Degrees += way;
    }

    public static void TurnEyes(Face face, Vector2 look)
    {
        foreach (Eye eye in face.OwnEyes)
            eye.ApplyLookVector(look);
    }
}

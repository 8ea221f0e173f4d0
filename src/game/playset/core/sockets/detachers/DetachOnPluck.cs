using System.Collections;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Takes a piece out when a finger has pulled it far enough.</summary>
public sealed partial class DetachOnPluck : Detacher
{
    public event Action<Grabbable, Touch>? OnGrab;
    public event Action<Grabbable, Touch>? OnRelease;
    public event Action<Socket, ISocketable>? OnDetach;

    /// <summary>The object from whose x axis the direction is told; without one, it is that of the scene.</summary>
    [SceneData] public partial Transform? CoordinateSpace { get; set; }

    /// <summary>Whether only a pull along the direction counts, either way.</summary>
    [SceneData] public bool IsDirectional { get; set; }

    /// <summary>The direction of the pull, in degrees from the x axis.</summary>
    [SceneData] public float Direction { get; set; }

    /// <summary>How far a finger has to pull the piece, in scene units.</summary>
    [SceneData] public float Distance { get; set; }

    public override void Detach(Socket socket, ISocketable piece)
    {
        base.Detach(socket, piece);
        OnDetach?.Invoke(socket, piece);
    }

    protected override void OnPieceGrab(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch)
    {
        StartRoutine(Pluck(socket, piece, grabbable, touch));
        OnGrab?.Invoke(grabbable, touch);
    }

    protected override void OnPieceRelease(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch) => OnRelease?.Invoke(grabbable, touch);

    IEnumerator Pluck(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch)
    {
        yield return null;
        while (socket.Exists() && socket.Contains(piece) && grabbable.Exists() && grabbable.Touch == touch)
        {
            Vector2 offset = grabbable.TouchPosition - grabbable.Position - grabbable.GrabOffset;
            if (IsDirectional)
            {
                Vector2 axis = GetAxis();
                offset = Vector2.Dot(offset, axis) * axis;
            }
            if (IsEnabled && offset.LengthSquared() > Distance * Distance)
            {
                Detach(socket, piece);
                yield break;
            }
            yield return null;
        }
    }

    Vector2 GetAxis()
    {
        Vector2 right = CoordinateSpace?.Right.AsVector2() ?? Vector2.UnitX;
        return Vector2.TransformNormal(right, Matrix3x2.CreateRotation(Direction * Angles.ToRadians));
    }
}

namespace DezoPlayset.Sockets;

/// <summary>Brings a socket, and with it all that it holds, back to its size.</summary>
public sealed partial class SocketScaleSpring : Component
{
    /// <summary>A difference that nobody sees.</summary>
    const float Smallest = 1e-4f;

    [SceneData, Find] public partial Socket? Socket { get; set; }
    [SceneData] public float Stiffness { get; set; }

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>The change of size in a step.</summary>
    public float Velocity { get; set; }

    public float Scale { get => Socket?.Scale ?? 1; set => Socket?.Scale = value; }

    /// <summary>Lets the spring change the size for one step.</summary>
    public void UpdateSpring()
    {
        // At rest there is nothing to do, and writing a size moves all that the socket holds.
        if (Socket is null || Velocity == 0 && Scale == 1)
            return;
        Velocity = Velocity * (1 - Damping) + Stiffness * (1 - Scale);
        Scale += Velocity;
        if (Math.Abs(Velocity) < Smallest && Math.Abs(Scale - 1) < Smallest)
            (Scale, Velocity) = (1, 0);
    }
}

using DezoPlayset.Core;
using DezoPlayset.Pieces;

namespace DezoPlayset.Spots;

/// <summary>Lets a machine be seen at work while it has something in it: its wheels turn, and it shakes.</summary>
public sealed partial class MachineWork : SpotDriver
{
    /// <summary>Steps from one shake to the next.</summary>
    const int ShakeLength = 9;

    [SceneData] public partial MapPieceSpawnerDriver? Machine { get; set; }
    [SceneData] public RotationSpring?[] Wheels { get; set; } = [];

    /// <summary>What a step adds to the turn of the wheels.</summary>
    [SceneData] public float Torque { get; set; }
    [SceneData] public partial IForceable? Body { get; set; }
    [SceneData] public float Shake { get; set; }

    public override void UpdateDriver()
    {
        if (Machine is not { IsArmed: true })
            return;
        foreach (RotationSpring? wheel in Wheels)
            wheel.OrNull()?.ApplyTorque(Torque);
        if (Clock.Frame % ShakeLength == 0)
            Body?.ApplyForce(new(0, -Shake));
    }
}

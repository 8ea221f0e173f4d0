namespace DezoApp;

/// <summary>Turns its object round and round, like sails in a calm wind.</summary>
public sealed partial class SteadyTurn : Component
{
    /// <summary>The seconds for once round; a negative time turns it clockwise.</summary>
    [SceneData] public float Seconds { get; set; } = 16;

    protected override void Update() => Transform.LocalAngles += new Vector3(0, 0, 360 / Seconds * Clock.Delta);
}

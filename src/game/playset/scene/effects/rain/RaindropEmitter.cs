using DezoPlayset.Audio;

namespace DezoPlayset.Effects.Rain;

/// <summary>Lets one drop after another fall into a layer of rain, all in its colour.</summary>
public sealed partial class RaindropEmitter : Component
{
    /// <summary>What is heard at each drop, and also when the pool has none left.</summary>
    [SceneData] public partial SceneObject? Audio { get; set; }
    [SceneData] public Stagehand.Color Color { get; set; } = Stagehand.Color.White;
    [SceneData] public partial RaindropPool? Source { get; set; }
    [SceneData] public partial RainLayer? Destination { get; set; }

    /// <summary>The time from drop to drop, in seconds of fixed time: a frame counts as one fixed step.</summary>
    [SceneData] public float Interval { get; set; }

    /// <summary>The part of the first interval that has passed when it begins.</summary>
    [SceneData] public float InitialPhase { get; set; }

    /// <summary>The seconds since the last drop.</summary>
    public float AccumulatedTime { get; set; }

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>Takes one step, which brings one drop at most.</summary>
    public void UpdateEmitter()
    {
        if (Source is null || Destination is null)
            return;
        AccumulatedTime += Clock.FixedDelta;
        if (AccumulatedTime <= Interval)
            return;
        AccumulatedTime -= Interval;
        EmitRaindrop();
    }

    public void EmitRaindrop()
    {
        if (Destination is { } layer && Source?.Depool() is { } drop)
        {
            drop.Colorer?.Color = Color;
            drop.Moveable?.Position = Position;
            layer.Add(drop);
        }
        AudioUtil.PlayAudio(Audio);
    }

    protected override void Start() => AccumulatedTime = InitialPhase * Interval;
}

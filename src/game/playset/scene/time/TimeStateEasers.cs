using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Effects.Color;

namespace DezoPlayset.Time;

/// <summary>Colours something at one of the times of day.</summary>
public sealed partial class TimeStateColorer : TimeStateEaser
{
    [SceneData, Find] public partial MaterialColorer? MaterialColorer { get; set; }
    [SceneData] public TimeState TintTime { get; set; }
    [SceneData] public Color TintColor { get; set; }

    TimeState TimeState { get; set; }

    /// <summary>How far the colour is from white, at 0, to the tint, at 1.</summary>
    float Progress { get; set { field = value; MaterialColorer?.Color = Color.Lerp(Color.White, TintColor, value); } }

    float Goal => TimeState == TintTime ? 1 : 0;

    protected override Vector2 Way => new(Goal - Progress, 0);

    protected override bool SetGoal(TimeState timeState)
    {
        TimeState = timeState;
        return true;
    }

    protected override void Move(Vector2 step) => Progress += step.X;
    protected override void Arrive() => Progress = Goal;
}

/// <summary>Shows something at one time of day only: a renderer, and whatever shares its material, or everything below a tint.</summary>
public sealed partial class TimeStateFader : TimeStateEaser
{
    [SceneData] public TimeState OpaqueTime { get; set; }
    [SceneData] public partial Renderer? Renderer { get; set; }

    /// <summary>The tint of a group, on an object below this one, which is switched off while nothing of it can be seen.</summary>
    [SceneData] public partial Tint? Group { get; set; }

    TimeState TimeState { get; set; }

    float Goal => TimeState == OpaqueTime ? 1 : 0;

    float Alpha
    {
        get => Group?.Color.A ?? Renderer?.SharedMaterial?.Color.A ?? Goal;
        set
        {
            Renderer?.SharedMaterial?.Color = Renderer.SharedMaterial.Color.WithAlpha(value);
            Group?.Color = Group.Color.WithAlpha(value);
            Group?.SceneObject.IsActive = value > 0;
        }
    }

    protected override Vector2 Way => new(Goal - Alpha, 0);

    protected override void Wake()
    {
        // The material belongs to other scenes as well, and to this one when it is loaded again.
        if (Renderer?.SharedMaterial is not { } shared)
            return;
        Material copy = new(shared);
        foreach (Renderer other in Transform.Root.SceneObject.FindAllBelow<Renderer>(includeInactive: true))
        {
            if (other.SharedMaterial == shared)
                other.SharedMaterial = copy;
        }
    }

    protected override bool SetGoal(TimeState timeState)
    {
        bool isNew = timeState != TimeState;
        TimeState = timeState;
        return isNew;
    }

    protected override void Move(Vector2 step) => Alpha += step.X;
    protected override void Arrive() => Alpha = Goal;
}

[SceneData]
public sealed partial class TimeStateMoveTarget
{
    [SceneData] public TimeState TimeState { get; set; }
    [SceneData] public partial Transform? TargetTransform { get; set; }
}

/// <summary>Moves a body to another place at each time of day.</summary>
public sealed partial class TimeStateMover : TimeStateEaser
{
    [SceneData, Find] public partial Moveable? Moveable { get; set; }
    [SceneData] public List<TimeStateMoveTarget> Targets { get; set; } = [];

    public TimeStateMoveTarget? MoveTarget { get; set; }

    /// <summary>The way to the target. Without one the body stays where it is.</summary>
    protected override Vector2 Way =>
        Moveable is { } moveable && MoveTarget?.TargetTransform is { } target ? target.Position.AsVector2() - moveable.Position : Vector2.Zero;

    protected override bool SetGoal(TimeState timeState)
    {
        MoveTarget = Targets.FindLast(target => target.TimeState == timeState) ?? MoveTarget;
        return true;
    }

    protected override void Move(Vector2 step) => Moveable?.Position += step;
    protected override void Arrive() => Moveable?.Position += Way;
}

[SceneData]
public sealed partial class TimeStateVolumeTarget
{
    [SceneData] public TimeState TimeState { get; set; }
    [SceneData] public float VolumeTarget { get; set; }
}

/// <summary>Makes a lasting sound louder or softer with the time of day.</summary>
public sealed partial class TimeStateAudioController : TimeStateEaser
{
    /// <summary>The part of the way to its new volume that it goes in a step.</summary>
    public float FadeResponse { get => Response; set => Response = value; }

    [SceneData, Find] public partial IAudioProximityPoint? Audio { get; set; }
    [SceneData] public List<TimeStateVolumeTarget> VolumeTargets { get; set; } = [];

    public float TargetVolume { get; private set; }

    protected override Vector2 Way => new(TargetVolume - (Audio?.Volume ?? TargetVolume), 0);

    protected override bool SetGoal(TimeState timeState)
    {
        TargetVolume = VolumeTargets.FindLast(target => target.TimeState == timeState)?.VolumeTarget ?? TargetVolume;
        return true;
    }

    protected override void Move(Vector2 step) => Audio?.Volume += step.X;
    protected override void Arrive() => Audio?.Volume = TargetVolume;
}

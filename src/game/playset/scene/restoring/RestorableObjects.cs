/*
 * Lets bodies, the view, the time of day, a fire and the weather outlast their scene. SaveState
 * copies a few values into a private record, which PlaysetSceneRestorer keeps with the Identifier
 * and hands to the object with the same Identifier when the scene is back. Each RestoreState
 * accepts only its own record type, so null or a foreign state falls through. A companion that is
 * missing is saved as a default value and skipped when restoring.
 */
using System.Collections;
using DezoPlayset.Core;
using DezoPlayset.Effects.Fire;
using DezoPlayset.Effects.Weather;
using DezoPlayset.Panning;
using DezoPlayset.Time;

namespace DezoPlayset.Scene.Restoring;

/// <summary>A body that stays where it was left.</summary>
public partial class RestorableMoveable : Component, IRestorableSceneObject
{
    [SceneData] public int Identifier { get; set; }
    [SceneData, Find] public partial Moveable? Moveable { get; set; }

    public virtual object SaveState() => new RestoreData(Moveable?.Position ?? default, Moveable?.Velocity ?? default);

    public virtual void RestoreState(object? savedState)
    {
        if (savedState is RestoreData data && Moveable is { } moveable)
            (moveable.Position, moveable.Velocity) = (data.Position, data.Velocity);
    }

    sealed record RestoreData(Vector2 Position, Vector2 Velocity);
}

/// <summary>
/// Shares the record type of its base with RestorableVehicle, so the type test can't tell their
/// states apart: only the Identifier does.
/// </summary>
public sealed class RestorableSlidingPanel : RestorableMoveable;

public sealed class RestorableVehicle : RestorableMoveable;

/// <summary>Lets the view be found where it was left.</summary>
public sealed partial class RestorablePanController : Component, IRestorableSceneObject
{
    [SceneData] public int Identifier { get; set; }
    [SceneData, Find] public partial PanController? PanController { get; set; }

    public object SaveState() => new RestoreData(PanController?.ParallaxTransform?.Projector?.ParallaxPosition ?? default);

    public void RestoreState(object? savedState)
    {
        if (savedState is RestoreData data)
            PanController?.ParallaxTransform?.Projector?.ParallaxPosition = data.ParallaxPosition;
    }

    sealed record RestoreData(Vector2 ParallaxPosition);
}

public sealed partial class RestorableTimeState : Component, IRestorableSceneObject
{
    [SceneData] public int Identifier { get; set; }
    [SceneData, Find] public partial TimeStateManager? TimeStateManager { get; set; }

    public object SaveState() => new RestoreData(TimeStateManager?.TimeState ?? TimeState.Day);

    public void RestoreState(object? savedState)
    {
        // The time is not yet set when this returns; the objects restored after this one still
        // meet the old one.
        if (savedState is RestoreData data)
            StartRoutine(SetTime(data.TimeState));
    }

    /// <summary>Sets the time at the end of the frame, so that whoever comes on stage in this frame hears it, too.</summary>
    IEnumerator SetTime(TimeState timeState)
    {
        yield return Wait.EndOfFrame;
        TimeStateManager?.SetTime(timeState);
    }

    sealed record RestoreData(TimeState TimeState);
}

/// <summary>Lets a fire be found as it was left: burning, or out.</summary>
public sealed partial class RestorableFire : Component, IRestorableSceneObject
{
    [SceneData] public int Identifier { get; set; }
    [Find] public partial Fire? Fire { get; }

    /// <summary>
    /// A missing fire counts as out.
    /// </summary>
    public object SaveState() => new RestoreData(Fire is { Ignited: true });

    public void RestoreState(object? savedState)
    {
        // Called for both values, so a fire that burns when the scene starts is put out if it was
        // left so.
        if (savedState is RestoreData data)
            Fire?.SetBurning(data.IsBurning);
    }

    sealed record RestoreData(bool IsBurning);
}

public sealed partial class RestorableWeather : Component, IRestorableSceneObject
{
    [SceneData] public int Identifier { get; set; }
    [Find] public partial WeatherManager? WeatherManager { get; }

    /// <summary>
    /// Rain is saved beside the state because it lags behind it: a rainbow that has just begun may
    /// still have 0.9.
    /// </summary>
    public object SaveState() => new RestoreData(WeatherManager?.State ?? WeatherState.Clear, WeatherManager?.Rain ?? 0);

    public void RestoreState(object? savedState)
    {
        if (savedState is not RestoreData data || WeatherManager is not { } weather)
            return;
        // Nobody is received with thunder.
        weather.Change(data.State == WeatherState.Thunder ? WeatherState.Rain : data.State);
        // Change sets the state and starts its age at 0, but leaves Rain alone. Thunder saved at
        // 0.7 thus comes back as rain at 0.7, and UpdateDriver leads it on towards 1 from there.
        weather.Rain = data.Rain;
    }

    sealed record RestoreData(WeatherState State, float Rain);
}

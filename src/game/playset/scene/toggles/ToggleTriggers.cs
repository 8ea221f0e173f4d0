using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;
using DezoUtils;

namespace DezoPlayset.Toggles;

/// <summary>Lets something that happens in the scene change what a toggle shows.</summary>
public abstract partial class ToggleTrigger : Component
{
    [SceneData] public partial Toggle? Toggle { get; set; }
}

/// <summary>Changes what a toggle shows when a piece comes into a socket.</summary>
public sealed partial class ToggleOnAttach : ToggleTrigger
{
    [SceneData] public partial Socket? Socket { get; set; }

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece) => Toggle?.ToggleNext();
}

/// <summary>Changes what a toggle shows when a piece comes into a socket, or leaves it.</summary>
public sealed partial class ToggleOnAttachAndDetach : ToggleTrigger
{
    [SceneData] public partial Socket? Socket { get; set; }

    [ListensTo(nameof(Socket)), ListensTo(nameof(Socket), nameof(Socket.OnDidDetach))]
    void OnDidAttach(Socket socket, ISocketable piece) => Toggle?.ToggleNext();
}

/// <summary>
/// Changes what a toggle shows when a finger comes down on a sensor. Unless others are set, the toggle and the sensor are those beside it.
/// </summary>
public sealed partial class ToggleOnPassiveTouch : Component
{
    [SceneData, Find] public partial Toggle? Toggle { get; set; }
    [SceneData, Find] public partial PassiveTouchSensor? Sensor { get; set; }

    [ListensTo(nameof(Sensor))]
    void OnTrigger() => Toggle?.ToggleNext();
}

/// <summary>Changes what a toggle shows whenever a body turns past a multiple of an angle.</summary>
public sealed partial class ToggleWithRotation : ToggleTrigger
{
    /// <summary>How far behind a multiple a body has to turn back until it has passed it again, in degrees. One that only trembles there hasn't.</summary>
    const float Slack = 1;

    float? m_Degrees;

    /// <summary>How far it has turned on since it passed the last multiple.</summary>
    float m_Beyond;

    [SceneData] public partial Rotatable? Rotatable { get; set; }

    /// <summary>The angle whose multiples count, in degrees. Without one, nothing happens.</summary>
    [SceneData] public float RotationInterval { get; set; }

    protected override void Update()
    {
        if (Rotatable is not { } body || Toggle is not { } toggle || RotationInterval <= 0)
            return;
        float degrees = body.Degrees;
        if (m_Degrees is { } before)
            m_Beyond += MathUtil.WrappedAngle(degrees - before);
        else
            m_Beyond = degrees - MathF.Floor(degrees / RotationInterval) * RotationInterval;
        m_Degrees = degrees;
        for (; m_Beyond >= RotationInterval; m_Beyond -= RotationInterval)
            toggle.ToggleNext();
        for (; m_Beyond < -Slack; m_Beyond += RotationInterval)
            toggle.ToggleNext();
    }
}

/// <summary>Changes what a toggle shows when the piece to which it belongs is tapped. Carried about, the piece stays as it is.</summary>
public sealed partial class ToggleOnTap : ToggleTrigger
{
    /// <summary>What is heard when each object of the toggle is shown.</summary>
    [SceneData] public SceneObject?[] Audio { get; set; } = [];

    [FindAbove] partial Grabbable? Grabbable { get; }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (touch.IsPull || Toggle is not { } toggle)
            return;
        toggle.ToggleNext();
        AudioUtil.PlayAudio(Audio.ElementAtOrDefault(toggle.ActiveIndex));
    }

    /// <summary>Lets the toggle begin anew: what was taken out of play comes back as if it were new.</summary>
    protected override void Disabled() => Toggle?.Restart();
}

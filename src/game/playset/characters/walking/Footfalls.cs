using DezoAudio;

namespace DezoPlayset.Walking;

/// <summary>Notices each time that a foot which was lifted comes down to the height of this object.</summary>
public sealed partial class FootfallSensor : Component
{
    /// <summary>Raised when the foot has come down, with its last way in the scene.</summary>
    public event Action<IKLeg, Vector2>? FootDidFall;

    [SceneData] public partial IKLeg? Leg { get; set; }

    /// <summary>How far above the sensor a foot counts as lifted.</summary>
    [SceneData] public float ArmedHeight { get; set; }

    /// <summary>Whether the foot has been lifted.</summary>
    public bool IsArmed { get; set; }

    public Vector2 Position
    {
        get => Transform.Position.AsVector2();
        set => Transform.Position = new(value, Transform.Position.Z);
    }

    [ListensTo(nameof(Leg))]
    void EndPointDidMove(IKLeg leg, Vector2 way)
    {
        float height = leg.EndPoint.Y - Position.Y;
        IsArmed |= height > ArmedHeight;
        if (!IsArmed || height > 0)
            return;
        IsArmed = false;
        FootDidFall?.Invoke(leg, way);
    }
}

/// <summary>Lets steps be heard, the faster the louder.</summary>
public sealed partial class FootfallAudio : Component
{
    float m_LastStep = float.NegativeInfinity;

    [SceneData] public FootfallSensor[] Sensors { get; set; } = [];
    [SceneData] public partial AudioSetElementCollection? Audio { get; set; }

    /// <summary>The shortest time between two steps, in seconds. Whoever is pulled along fast doesn't step more often than that.</summary>
    [SceneData] public float Pause { get; set; }

    /// <summary>The way of a foot in a step that sounds softest, and the one that sounds loudest.</summary>
    [SceneData] public Vector2 InputSpeedRange { get; set; }

    /// <summary>The volumes of the softest and the loudest step, as parts of the sound's own.</summary>
    [SceneData] public Vector2 OutputVolumeRange { get; set; }

    protected override void Enabled()
    {
        foreach (FootfallSensor? sensor in Sensors)
            sensor.OrNull()?.FootDidFall += OnFootDidFall;
    }

    protected override void Disabled()
    {
        foreach (FootfallSensor? sensor in Sensors)
            sensor.OrNull()?.FootDidFall -= OnFootDidFall;
    }

    void OnFootDidFall(IKLeg leg, Vector2 way)
    {
        if (Clock.Now - m_LastStep < Pause || Audio?.Play() is not { } voice)
            return;
        m_LastStep = Clock.Now;
        float span = InputSpeedRange.Y - InputSpeedRange.X;
        float speed = span == 0 ? 0 : Math.Clamp((way.Length() - InputSpeedRange.X) / span, 0, 1);
        voice.Volume *= float.Lerp(OutputVolumeRange.X, OutputVolumeRange.Y, speed);
    }
}

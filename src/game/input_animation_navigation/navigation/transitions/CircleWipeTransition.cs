using System.Collections;
using DezoAudio;
using DezoEasing;

namespace DezoNavigation;

/// <summary>A sheet with a round hole over the whole screen. The hole closes on what it shows last, or opens from there.</summary>
public sealed partial class CircleWipeTransition : CoveringTransition
{
    static readonly PerSession<CircleWipeShape> s_Shape = new(static () => new CircleWipeShape());
    static readonly PerSession<PropertyBlock> s_Block = new(static () => new PropertyBlock());
    static readonly Color s_FillColor = Color.Parse("#fefefe");
    static readonly int s_ColorMin = ShaderProperty.Id("_ColorMin"), s_ColorMax = ShaderProperty.Id("_ColorMax");
    static readonly int s_Position = ShaderProperty.Id("_Position"), s_PositionMin = ShaderProperty.Id("_PositionMin"), s_PositionMax = ShaderProperty.Id("_PositionMax");

    Camera? m_Camera;
    MeshRenderer? m_FillRenderer;
    bool m_IsInitialized;

    /// <summary>Raised for those who follow the wipe, after it has done its own part.</summary>
    public event Action<SceneController?, SceneTransition?>? WillTransitionIn;
    public event Action<SceneController?, SceneTransition?>? WillTransitionOut;

    /// <summary>The object with the wipe's own camera.</summary>
    [SceneData] public partial Transform? CameraTransform { get; set; }

    /// <summary>The object with the filter and the renderer that show the sheet.</summary>
    [SceneData] public partial Transform? FillTransform { get; set; }

    /// <summary>The sound of the hole that closes.</summary>
    [SceneData] public partial SoundClip? AudioClipIn { get; set; }

    /// <summary>The sound of the hole that opens.</summary>
    [SceneData] public partial SoundClip? AudioClipOut { get; set; }

    /// <summary>Whether the sound plays just as fast as the hole moves.</summary>
    [SceneData] public bool ScalePitchWithDuration { get; set; }

    /// <summary>Seconds before the hole begins to move.</summary>
    [SceneData] public float Delay { get; set; }

    /// <summary>The middle of the hole, from 0 to 1 across the screen.</summary>
    [SceneData] public Vector2 Focus { get; set; }

    /// <summary>The usual wipe; null when content has none.</summary>
    public static CircleWipeTransition? Create() => Create<CircleWipeTransition>("b93d7f19fc40044f4b753e86bc77755f");

    public override IEnumerator Run()
    {
        Init();
        SceneObject.IsActive = true;
        FillTransform?.LocalPosition = Vector3.UnitZ;
        (float from, float to) = Direction == Directions.Out ? (1, 0) : (0, 1);
        Show(from);
        yield return null;

        AudioPlayer? sound = null;
        float elapsed = 0;
        do
        {
            if (elapsed >= Delay)
                sound ??= PlaySound();
            elapsed += Math.Min(Clock.Delta, LongestStep);
            float progress = Duration > 0 ? Math.Clamp((elapsed - Delay) / Duration, 0, 1) : 1;
            float eased = Direction == Directions.Out ? Cubic.EaseOut(0, 1, progress) : Cubic.EaseIn(0, 1, progress);
            Show(float.Lerp(from, to, eased));
            yield return null;
        }
        while (elapsed - Delay < Duration);
    }

    public override void OnSceneWillTransitionOut(SceneController? sceneController, SceneTransition? transition) =>
        WillTransitionOut?.Invoke(sceneController, transition);

    public override void OnSceneWillTransitionIn(SceneController? sceneController, SceneTransition? transition)
    {
        base.OnSceneWillTransitionIn(sceneController, transition);
        WillTransitionIn?.Invoke(sceneController, transition);
    }

    protected override void Start()
    {
        Init();
        UpdateFill();
    }

    AudioPlayer? PlaySound()
    {
        SoundClip? clip = Direction == Directions.Out ? AudioClipIn : AudioClipOut;
        AudioPlayer? voice = AudioManager.Instance?.Play(clip, Transform.Root);
        if (ScalePitchWithDuration && Duration > 0)
            voice?.Source.Pitch = clip!.Length / Duration;
        return voice;
    }

    void Init()
    {
        if (m_IsInitialized)
            return;
        m_IsInitialized = true;
        m_Camera = CameraTransform?.Find<Camera>();
        FillTransform?.Find<MeshFilter>()?.SharedMesh = s_Shape.Value.Mesh;
        m_FillRenderer = FillTransform?.Find<MeshRenderer>();
        Transform.LocalPosition = new(0, 10, 0);
    }

    /// <summary>Shows the sheet with a hole of that size, where 1 leaves the whole screen free.</summary>
    void Show(float hole)
    {
        if (m_Camera is null)
            return;
        s_Shape.Value.Cut(ToLocal(Focus), ToLocal(Vector2.Zero), ToLocal(Vector2.One), hole);
        UpdateFill();

        Vector2 ToLocal(Vector2 point) => Transform.ToLocalPoint(ToScene(point)).AsVector2();
    }

    void UpdateFill()
    {
        if (m_Camera is null || m_FillRenderer is null)
            return;
        PropertyBlock block = s_Block.Value;
        block.SetColor(ShaderProperty.Color, s_FillColor);
        block.SetColor(s_ColorMin, s_FillColor);
        block.SetColor(s_ColorMax, s_FillColor);
        block.SetVector(s_Position, new(ToScene(Focus), 0));
        block.SetVector(s_PositionMin, new(ToScene(Vector2.Zero), 0));
        block.SetVector(s_PositionMax, new(ToScene(Vector2.One), 0));
        m_FillRenderer.SetProperties(block);
    }

    Vector3 ToScene(Vector2 viewportPoint) => m_Camera!.ViewportToScene(new(viewportPoint, 0));
}

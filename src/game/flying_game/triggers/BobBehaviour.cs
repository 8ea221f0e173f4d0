namespace Quillory;

/// <summary>Lets a thing of the land rise and sink a little, in every lap.</summary>
public sealed partial class BobBehaviour : Component
{
    const float Height = 0.25f;

    bool m_IsPlaying;

    [FindOnce] internal partial Wrap? Wrap { get; }

    /// <summary>The height around which it moves.</summary>
    public float StartY { get; set; }

    public void Play() => m_IsPlaying = true;
    public void Stop() => m_IsPlaying = false;

    protected override void Wake() => StartY = Transform.Position.Y;
    protected override void Start() => Play();

    protected override void Update()
    {
        if (m_IsPlaying && Wrap is { } wrap)
            wrap.Position = wrap.Position with { Y = StartY + Height * MathF.Sin(Clock.Now) };
    }

    protected override void Copied(Component original)
    {
        if (original is BobBehaviour { IsOn: true } bobbing)
            Transform.LocalPosition -= new Vector3(0, bobbing.Transform.Position.Y - bobbing.StartY, 0);
    }
}

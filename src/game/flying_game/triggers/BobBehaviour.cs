using System.Collections;

namespace Quillory;

/// <summary>Lets a thing of the land rise and sink a little, in every lap.</summary>
public sealed partial class BobBehaviour : Component
{
    const float Height = 0.25f;

    [FindOnce] internal partial Wrap? Wrap { get; }

    /// <summary>The height around which it moves.</summary>
    public float StartY { get; set; }

    public void Play()
    {
        Stop();
        StartRoutine(Bob());
    }

    public void Stop() => StopRoutines(nameof(Bob));

    protected override void Wake() => StartY = Transform.Position.Y;
    protected override void Start() => Play();

    IEnumerator Bob()
    {
        while (true)
        {
            if (Wrap is { } wrap)
                wrap.Position = wrap.Position with { Y = StartY + Height * MathF.Sin(Clock.Now) };
            yield return null;
        }
    }
}

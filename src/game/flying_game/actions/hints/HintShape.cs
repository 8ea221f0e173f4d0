using System.Collections;
using Quillory.Audio;
using Quillory.Flows;

namespace Quillory.Actions.Hints;

public enum HintState { Hide, Show }

/// <summary>A shape that turns and breathes where the flyer can go in. It comes and goes softly.</summary>
public sealed partial class HintShape : Component
{
    const float SecondsToHide = 1, Margin = 20, Vanishes = 0.25f, Easing = 0.1f;

    /// <summary>In degrees a second.</summary>
    const float TurnSpeed = -30, PulseSpeed = 300;

    const float LargestPulse = 1.1f, SmallestPulse = 0.9f;

    bool m_IsHiding;

    [SceneData] public partial SoundClip? AudioClip { get; set; }

    /// <summary>The place that it marks.</summary>
    [SceneData] public partial FlowElement? Element { get; set; }

    public HintState State { get; private set; }

    [FindAbove] internal partial GameController? GameController { get; }
    [FindOnce] internal partial MeshRenderer? Renderer { get; }

    public bool IsOnCamera
    {
        get
        {
            if (GameController?.CameraController?.Camera is not { } camera)
                return false;
            Vector3 at = camera.SceneToScreen(Transform.Position);
            Rect area = camera.PixelArea;
            return at.X >= area.X + Margin && at.X <= area.X + area.Width - Margin && at.Y >= area.Y + Margin && at.Y <= area.Y + area.Height - Margin;
        }
    }

    public void Show()
    {
        StopHiding();
        if (State == HintState.Show)
            return;
        State = HintState.Show;
        if (AudioClip is { } clip && FindBelow<AudioSourceController>() is null)
            GameController?.AudioController?.Play(clip, Transform);
    }

    /// <summary>Hides the shape in a second, unless it is shown again by then.</summary>
    public void Hide()
    {
        if (State == HintState.Hide || m_IsHiding)
            return;
        m_IsHiding = true;
        StartRoutine(HideAfterDelay(SecondsToHide));
    }

    public void HideImmediately()
    {
        StopHiding();
        State = HintState.Hide;
    }

    protected override void Enabled() => StartRoutine(Display());

    protected override void Disabled()
    {
        StopAllRoutines();
        (m_IsHiding, State) = (false, HintState.Hide);
    }

    void StopHiding()
    {
        if (!m_IsHiding)
            return;
        m_IsHiding = false;
        StopRoutines(nameof(HideAfterDelay));
    }

    IEnumerator HideAfterDelay(float delay)
    {
        yield return Wait.Seconds(delay);
        (m_IsHiding, State) = (false, HintState.Hide);
    }

    IEnumerator Display()
    {
        Transform.LocalScale = Vector3.Zero;
        yield return null;
        float rotation = 0, pulse = 0, size = 0;
        while (true)
        {
            if (State == HintState.Hide && size < Vanishes)
            {
                Renderer?.IsEnabled = false;
                yield return null;
                continue;
            }
            if (size > Vanishes)
                Renderer?.IsEnabled = true;
            if (Element?.PlayerBlocking is { } blocking)
                Transform.Position = blocking.InPosition with { Z = Transform.Position.Z };
            rotation = (rotation + TurnSpeed * Clock.Delta) % 360;
            size = Math.Clamp(size + ((State == HintState.Show ? 1 : 0) - size) * Easing, 0, 1);
            pulse = (pulse + PulseSpeed * Angles.ToRadians * Clock.Delta) % MathF.Tau;
            Transform.LocalAngles = new(0, 0, rotation);
            Transform.LocalScale = new(size * (MathF.Sin(pulse) * (LargestPulse - SmallestPulse) / 2 + 1) * Game.PixelsToMetersRatio);
            yield return null;
        }
    }
}

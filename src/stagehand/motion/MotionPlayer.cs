namespace Stagehand;

/// <summary>Moves its object along a clip, in game time: after the per-frame callbacks and routines, before the late callbacks.</summary>
public sealed partial class MotionPlayer : Component
{
    [SceneData] public MotionClip? Clip { get; set; }

    /// <summary>Whether the player begins by itself whenever it is switched on.</summary>
    [SceneData] public bool PlaysOnWake { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>
    /// Where in the clip the player is, in seconds. The object follows with the next frame; <see cref="Sample"/> moves it at once.
    /// </summary>
    public float Time { get; set; }

    /// <summary>Goes on from <see cref="Time"/>. Does nothing without a clip, or on a player that is switched off.</summary>
    public void Play()
    {
        if (IsPlaying || !Clip.Exists() || !CanBegin)
            return;
        IsPlaying = true;
        Session.Current.Motions.Add(this);
    }

    /// <summary>Stops playing; the object stays where it is.</summary>
    public void Stop()
    {
        if (IsPlaying)
            Session.Current.Motions.Remove(this);
        IsPlaying = false;
    }

    public void Rewind() => Time = 0;

    /// <summary>Puts the object where the clip has it at a time, whether it plays or not.</summary>
    public void Sample(float time)
    {
        if (Clip.OrNull() is { Length: > 0 } clip)
            Transform.LocalPosition = clip.Evaluate(time);
    }

    protected override void Enabled()
    {
        if (PlaysOnWake)
            Play();
    }

    protected override void Disabled() => Stop();

    /// <summary>Moves on by a frame. The first one shows the place where it begins.</summary>
    internal void Step()
    {
        // A player that began before it was on, and never came on, isn't told that it is off.
        if (!IsOn)
        {
            Stop();
            return;
        }
        MotionClip? clip = Clip.OrNull();
        float length = clip?.Length ?? 0;
        Sample(Math.Min(Time, length));
        if (clip is { Loops: true } && length > 0)
        {
            Time = (Time + Clock.Delta) % length;
        }
        else if (Time < length)
        {
            Time += Clock.Delta;
        }
        else
        {
            Stop();
            Rewind();
        }
    }
}

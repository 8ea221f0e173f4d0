/*
 * Moves the animator on while it plays. Play and Enabled start the Step routine through
 * BeginStepping; Disabled ends it through EndStepping. After each wait, Step calls Advance, which
 * turns the time passed into whole frames for StepForward or StepReverse. These show them through
 * Jump, until Complete ends a play without loop.
 */
using System.Collections;

namespace DezoMesh;

// How an animator moves on while it plays.
partial class MeshAnimator
{
    /// <summary>Seconds since the last whole frame of the animation.</summary>
    public float ElapsedTime { get; private set; }

    public bool IsStepping { get; private set; }

    float TimeStep => Framerate == MeshAnimatorFramerate.Variable ? Clock.Delta : Clock.TargetFrameRate switch
    {
        > 0 => 1f / Clock.TargetFrameRate,
        0 => 0,
        _ => 1f / 60,
    };

    public void StepForward(int count)
    {
        for (; count > 0; count--)
        {
            // Completes only on the step after the last frame, so that this frame keeps its full
            // time.
            if (!IsLoop && CurrentIndex == LastIndex)
            {
                Complete();
                return;
            }
            Jump(CurrentIndex + 1);
        }
    }

    public void StepReverse(int count)
    {
        for (; count > 0; count--)
        {
            if (!IsLoop && CurrentIndex == 0)
            {
                Complete();
                return;
            }
            Jump(CurrentIndex - 1);
        }
    }

    void BeginStepping()
    {
        // A second routine would advance the animation twice per frame.
        if (!IsStepping && SceneObject.IsActiveInTree)
            StartRoutine(Step());
    }

    void EndStepping()
    {
        StopAllRoutines();
        // Step is cut off before it can clear this itself.
        IsStepping = false;
    }

    IEnumerator Step()
    {
        (ElapsedTime, IsStepping) = (0, true);
        if (Animation is null)
            Stop();
        while (IsPlaying)
        {
            yield return null;
            if (IsPlaying)
                Advance();
        }
        IsStepping = false;
    }

    void Advance()
    {
        if (Animation is not { } animation)
        {
            Stop();
            return;
        }
        ElapsedTime += TimeStep;
        int frames = (int)(ElapsedTime * animation.FramesPerSecond);
        // Keeps the rest: 0.1 s at 24 frames per second gives 2 frames and leaves about 0.017 s.
        ElapsedTime -= (float)frames / animation.FramesPerSecond;
        if (Direction == MeshAnimatorDirection.Forward)
            StepForward(frames);
        else
            StepReverse(frames);
    }

    void Complete()
    {
        // Set before Stop, whose observers may read it.
        IsComplete = true;
        Stop();
    }
}

using DezoPlayset.Audio;
using DezoPlayset.Core;

namespace DezoPlayset.Gestures;

// What a thing does for as long as the object of the gesture is active.

/// <summary>Holds a part at another angle for as long as it is on.</summary>
public sealed partial class Lean : Component
{
    [SceneData] public partial RotationSpring? Spring { get; set; }

    /// <summary>How far the part is turned from the angle at which it rests, in degrees.</summary>
    [SceneData] public float Angle { get; set; }

    protected override void Enabled() => Spring?.RestAngle += Angle;
    protected override void Disabled() => Spring?.RestAngle -= Angle;

    /// <summary>Takes the angle back from a part that was copied as it leans, since it will lean again.</summary>
    protected override void Copied(Component original)
    {
        if (original is Lean { IsOn: true } leaning && leaning.Spring != Spring)
            Spring?.RestAngle -= Angle;
    }
}

/// <summary>Turns something, all the time or in gusts.</summary>
public sealed partial class Wind : Component
{
    [SceneData] public partial ITorqueable? Target { get; set; }
    [SceneData] public float Torque { get; set; }

    /// <summary>How often the wind turns to one side and back in a second. Without gusts, it is steady.</summary>
    [SceneData] public float Gusts { get; set; }

    protected override void Update() => Target?.ApplyTorque(Gusts > 0 ? Torque * MathF.Sin(Clock.Now * Gusts * MathF.Tau) : Torque);
}

/// <summary>Lets drops fall, and those that are in the air land afterwards.</summary>
public sealed partial class Pour : Component
{
    [SceneData] public partial ParticleSystem? Drops { get; set; }

    protected override void Enabled() => Drops?.Play();
    protected override void Disabled() => Drops?.Stop();
}

/// <summary>Is heard when a finger lets the gesture begin, and when it ends.</summary>
public sealed partial class GestureAudio : Component
{
    [SceneData] public partial SceneObject? BeginAudio { get; set; }
    [SceneData] public partial SceneObject? EndAudio { get; set; }

    [FindAbove] partial Grabbable? Grabbable { get; }

    protected override void Enabled()
    {
        // A thing that comes back as it was says nothing, either.
        if (Grabbable is not { IsGrabbed: false })
            AudioUtil.PlayAudio(BeginAudio);
    }

    protected override void Disabled()
    {
        // A thing that leaves the stage says nothing.
        if (SceneObject.Parent is { IsActiveInTree: true })
            AudioUtil.PlayAudio(EndAudio);
    }
}

/// <summary>Opens while the object of the gesture is active, and closes again: from its first picture to the last and back.</summary>
public sealed partial class Unfold : Component
{
    float m_Frame;

    [SceneData] public partial SceneObject? Gesture { get; set; }
    [SceneData] public Mesh?[] Frames { get; set; } = [];

    /// <summary>How long it takes to open, in seconds.</summary>
    [SceneData] public float OpenTime { get; set; }
    [SceneData] public float CloseTime { get; set; }

    [Find] partial MeshFilter? Picture { get; }

    protected override void Update()
    {
        int last = Frames.Length - 1;
        float step = last * Clock.Delta / (Gesture is { IsActiveInTree: true } ? OpenTime : -CloseTime), frame = Math.Clamp(m_Frame + step, 0, last);
        if (frame == m_Frame)
            return;
        m_Frame = frame;
        Picture?.SharedMesh = Frames[(int)MathF.Round(frame)];
    }
}

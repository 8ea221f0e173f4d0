using System.Collections;
using DezoAudio;
using DezoEasing;
using DezoTouch;

namespace PaperTheatre.Painting;

/// <summary>
/// A fresh photo: comes out of the camera in little jerks, is stamped before the child's eyes, clears up, and flies to the line. It goes
/// there at once when it is touched, and while somebody is busy with the paper, which it would cover.
/// </summary>
public sealed partial class PhotoCard : Component
{
    /// <summary>How long each step on the photo's way takes, in seconds.</summary>
    const float Shutter = 0.25f, Jerk = 0.14f, ToEyes = 0.45f, ClearUp = 0.9f, Press = 0.36f, Look = 0.5f, Flight = 0.7f;
    const int Jerks = 4;

    /// <summary>The scale of the photo before everybody's eyes, and the depth at which it flies, nearer than all else.</summary>
    const float Size = 2.6f, Nearer = -2;

    /// <summary>The parts of the flight to the line at which the photo has risen, and at which it begins to go to the side: it rises first, beside the paper.</summary>
    const float Risen = 0.6f, Aside = 0.25f;

    const float Tilt = 5, StampHeight = 0.4f, Squash = 0.1f;

    readonly PropertyBlock m_Look = new();
    float m_Clearness;

    /// <summary>How far the photo comes out of the slot.</summary>
    [SceneData] public float Slot { get; set; }

    /// <summary>Where everybody sees the photo, in the scene.</summary>
    [SceneData] public Vector2 Eyes { get; set; }

    [SceneData] public partial Renderer? Picture { get; set; }

    /// <summary>The stamp that is pressed on the photo. It stands where it presses.</summary>
    [SceneData] public partial Transform? Stamp { get; set; }

    /// <summary>The mark that the stamp leaves, in the place where the photo itself has one.</summary>
    [SceneData] public partial SceneObject? Mark { get; set; }

    [SceneData] public List<SoundClip> SlotVoices { get; set; } = [];
    [SceneData] public List<SoundClip> StampVoices { get; set; } = [];

    [Find] partial TouchArea? Area { get; }
    [FindAbove] partial Easel? Easel { get; }

    /// <summary>Shows a photo on its way from the camera to its place on the line. The card is seen only so long.</summary>
    /// <param name="corner">Where the photo has its stamp, as seen from its middle: 1 is right and up, -1 left and down.</param>
    /// <param name="isForEyes">Whether it is shown to everybody. Otherwise nobody has asked for it, and it goes straight to the line.</param>
    public IEnumerator Show(Texture photo, Transform goal, Vector2 corner, bool isForEyes)
    {
        Vector3 home = Transform.LocalPosition;
        try
        {
            m_Look.SetTexture(ShaderProperty.MainTexture, photo);
            Clear(0);
            MoveStamp(corner);
            Stamp?.SceneObject.IsActive = false;
            Mark?.IsActive = false;
            SceneObject.IsActive = true;
            yield return Wait.Seconds(Shutter);
            Say(SlotVoices);
            for (int jerk = 0; jerk < Jerks; jerk++)
            {
                int done = jerk;
                yield return Play(Jerk, at => Transform.LocalPosition = home - new Vector3(0, Slot * (done + Quadratic.EaseOut(0, 1, at)) / Jerks, 0));
            }
            if (isForEyes)
            {
                Routine? visit = StartRoutine(BeLookedAt());
                while (visit is { HasEnded: false } && Area is not { IsHeld: true } && Easel is not { IsInUse: true })
                    yield return null;
                visit?.Stop();
            }
            Mark?.IsActive = true;
            StartRoutine(Play(Flight, at => Clear(Math.Max(m_Clearness, at))));
            yield return Fly(goal.Position with { Z = Nearer }, 1, goal.Angles.Z, Flight, Risen, Aside);
        }
        finally
        {
            SceneObject.IsActive = false;
            Transform.LocalPosition = home;
            Transform.LocalScale = Vector3.One;
            Transform.LocalAngles = default;
        }
    }

    void MoveStamp(Vector2 corner)
    {
        if (Picture is not { Transform.LocalPosition: var middle } || Mark is not { Transform: { } mark })
            return;
        Vector3 place = middle + Vector3.Abs(mark.LocalPosition - middle) * new Vector3(corner, 1);
        Stamp?.LocalPosition += place - mark.LocalPosition;
        mark.LocalPosition = place;
    }

    IEnumerator BeLookedAt()
    {
        yield return Fly(new(Eyes, Nearer), Size, Tilt, ToEyes, risen: 1, aside: 0);
        yield return Print();
        yield return Play(ClearUp, Clear);
        yield return Wait.Seconds(Look);
    }

    IEnumerator Print()
    {
        if (Stamp is not { } stamp)
            yield break;
        (Vector3 home, Vector3 size) = (stamp.LocalPosition, stamp.LocalScale);
        try
        {
            stamp.SceneObject.IsActive = true;
            yield return Play(Press / 2, at => stamp.LocalPosition = home + new Vector3(0, StampHeight * (1 - Quadratic.EaseIn(0, 1, at)), 0));
            Say(StampVoices);
            Mark?.IsActive = true;
            yield return Play(Press / 2, at =>
            {
                float squash = Squash * MathF.Sin(at * MathF.PI);
                stamp.LocalScale = size * new Vector3(1 + squash, 1 - squash, 1);
            });
            yield return Play(Press / 2, at => stamp.LocalPosition = home + new Vector3(0, StampHeight * Quadratic.EaseOut(0, 1, at), 0));
        }
        finally
        {
            stamp.SceneObject.IsActive = false;
            (stamp.LocalPosition, stamp.LocalScale) = (home, size);
        }
    }

    IEnumerator Fly(Vector3 to, float size, float angle, float seconds, float risen, float aside)
    {
        Vector3 from = Transform.Position with { Z = Nearer };
        float fromSize = Transform.LocalScale.X;
        float fromAngle = Transform.LocalAngles.Z;
        if (fromAngle > 180)
            fromAngle -= 360;
        if (angle > 180)
            angle -= 360;
        return Play(seconds, at =>
        {
            float way = Sine.EaseInOut(0, 1, at), grown = float.Lerp(fromSize, size, Back.EaseOut(0, 1, at));
            float up = Sine.EaseInOut(0, 1, Math.Min(at / risen, 1)), across = Sine.EaseInOut(0, 1, Math.Max(at - aside, 0) / (1 - aside));
            Transform.Position = new(float.Lerp(from.X, to.X, across), float.Lerp(from.Y, to.Y, up), to.Z);
            Transform.LocalScale = new(grown, grown, 1);
            Transform.LocalAngles = new(0, 0, float.Lerp(fromAngle, angle, way));
        });
    }

    void Clear(float part)
    {
        m_Clearness = part;
        m_Look.SetColor(ShaderProperty.Color, Color.White.WithAlpha(part));
        Picture?.SetProperties(m_Look);
    }

    /// <summary>Shows something that goes from 0 to 1 in the given seconds.</summary>
    static IEnumerator Play(float seconds, Action<float> show)
    {
        for (float since = 0; since < seconds; since += Clock.Delta)
        {
            show(since / seconds);
            yield return null;
        }
        show(1);
    }

    void Say(List<SoundClip> takes)
    {
        if (takes.Count > 0)
            AudioManager.Instance?.Play(Chance.Pick(takes), Transform);
    }
}

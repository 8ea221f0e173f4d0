using System.Collections;
using DezoAudio;
using DezoEasing;

namespace DezoCrew.Creator.Moments;

/// <summary>A toy that comes up by itself, clicks, and lets a photo out of its slot, which then clears up.</summary>
public sealed partial class ToyCamera : Component
{
    /// <summary>How long each step of the show takes, in seconds and in their order. There are several jerks and mists.</summary>
    const float ComingUp = 0.3f, Flash = 0.25f, Jerk = 0.15f, ToFront = 0.15f, Mist = 0.2f, Look = 0.8f, Leaving = 0.2f;
    const int Jerks = 4;

    /// <summary>How far the camera turns with each jerk, and the card once it is out, in degrees.</summary>
    const float Shake = 2, Tilt = 5;
    const float ButtonWay = -0.08f, FlashSize = 1.2f;

    [SceneData] public partial SceneObject? Button { get; set; }
    [SceneData] public partial SceneObject? Glow { get; set; }

    /// <summary>The lids of the lens, from open to shut.</summary>
    [SceneData] public SceneObject[] Lids { get; set; } = [];

    /// <summary>The card with the photo. It hangs below the camera when it has come out.</summary>
    [SceneData] public partial SceneObject? Card { get; set; }

    /// <summary>
    /// The height at which the card waits behind the camera. It is as short there as <see cref="HiddenCardSize"/> says, or it would look
    /// out at the top.
    /// </summary>
    [SceneData] public float HiddenCard { get; set; }
    [SceneData] public float HiddenCardSize { get; set; } = 1;

    /// <summary>The part of the card that shows the photo.</summary>
    [SceneData] public partial MeshRenderer? Picture { get; set; }

    /// <summary>What lies over a fresh photo, from the thickest to the thinnest.</summary>
    [SceneData] public SceneObject[] Mists { get; set; } = [];

    [SceneData] public SoundClip[] ShutterSounds { get; set; } = [];
    [SceneData] public SoundClip[] SlotSounds { get; set; } = [];

    /// <summary>
    /// Shows how a photo comes out of the camera, in less than three seconds. The caller's component carries it on, since this one sleeps
    /// when there is nothing to show.
    /// </summary>
    public IEnumerator Show(Texture photo)
    {
        if (Card is not { } card || Picture is not { } picture)
            yield break;
        Vector3 end = card.Transform.LocalPosition;
        void SlideOut(float way)
        {
            card.Transform.LocalPosition = end with { Y = float.Lerp(HiddenCard, end.Y, way) };
            card.Transform.LocalScale = new(1, float.Lerp(HiddenCardSize, 1, way), 1);
        }
        try
        {
            picture.SharedMaterial = new Material(Shaders.Textured, "photo") { MainTexture = photo };
            SlideOut(0);
            ShowOnly(Mists, 0);
            ShowOnly(Lids, -1);
            SizeOf(Glow, 0);
            SizeOf(SceneObject, 0);
            SceneObject.IsActive = true;
            yield return Play(ComingUp, at => SizeOf(SceneObject, Back.EaseOut(0, 1, at)));

            Say(ShutterSounds);
            float button = Button?.Transform.LocalPosition.Y ?? 0;
            yield return Play(Flash, at =>
            {
                float swell = MathF.Sin(at * MathF.PI);
                SizeOf(Glow, swell * FlashSize);
                Button?.Transform.LocalPosition = Button.Transform.LocalPosition with { Y = button + swell * ButtonWay };
                ShowOnly(Lids, at < 1 ? (int)(swell * Lids.Length * 0.99f) : -1);
            });

            Say(SlotSounds);
            for (int jerk = 0; jerk < Jerks; jerk++)
            {
                int done = jerk;
                float side = jerk % 2 == 0 ? Shake : -Shake;
                yield return Play(Jerk, at =>
                {
                    SlideOut((done + Quadratic.EaseOut(0, 1, at)) / Jerks);
                    Transform.LocalAngles = new(0, 0, side * MathF.Sin(at * MathF.PI));
                });
            }
            // Before the camera from now on.
            card.Transform.LocalPosition = end with { Z = end.Z - 0.1f };
            yield return Play(ToFront, at => card.Transform.LocalAngles = new(0, 0, Back.EaseOut(0, Tilt, at)));
            for (int mist = 0; mist < Mists.Length; mist++)
            {
                ShowOnly(Mists, mist);
                yield return Wait.Seconds(Mist);
            }
            ShowOnly(Mists, -1);
            yield return Wait.Seconds(Look);
            yield return Play(Leaving, at => SizeOf(SceneObject, Back.EaseIn(1, 0, at)));
        }
        finally
        {
            SceneObject.IsActive = false;
            (card.Transform.LocalPosition, card.Transform.LocalScale) = (end, Vector3.One);
            (card.Transform.LocalAngles, Transform.LocalAngles) = (default, default);
            picture.SharedMaterial = null;
        }
    }

    /// <summary>Calls back once a frame, for so many seconds, with how much of the time is over: from 0 to 1.</summary>
    static IEnumerator Play(float seconds, Action<float> show)
    {
        for (float start = Clock.Now; Clock.Now - start < seconds;)
        {
            show((Clock.Now - start) / seconds);
            yield return null;
        }
        show(1);
    }

    static void SizeOf(SceneObject? thing, float size) => thing?.Transform.LocalScale = new(size, size, 1);

    static void ShowOnly(SceneObject[] things, int shown)
    {
        for (int i = 0; i < things.Length; i++)
            things[i].IsActive = i == shown;
    }

    void Say(SoundClip[] takes)
    {
        if (takes.Length > 0)
            AudioManager.Instance?.Play(Chance.Pick(takes), Transform);
    }
}

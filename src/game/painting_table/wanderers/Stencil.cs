using System.Collections;
using DezoAudio;
using DezoUtils;

namespace PaperTheatre.Painting;

/// <summary>Prints its form on the paper, in the colour that is chosen: where a finger lets it go or, tapped, where there is room.</summary>
public sealed partial class Stencil : Wanderer
{
    /// <summary>The scale of the stencil off the table, and the part of the way to a new size or tilt that it goes in each frame.</summary>
    const float Size = 2, Haste = 0.25f;

    /// <summary>In seconds: how long it lies on the paper.</summary>
    const float Rest = 0.2f;

    const float Margin = 0.8f, Tilt = 25;

    float m_Tilt;

    /// <summary>Where it is going to print by itself.</summary>
    public Vector3? Goal { get; private set; }

    /// <summary>The form that is printed: white, and as large as the stencil on the table.</summary>
    [SceneData] public partial Mesh? Form { get; set; }

    [SceneData] public List<SoundClip> Voices { get; set; } = [];

    protected override void Update()
    {
        base.Update();
        float size = float.Lerp(Transform.LocalScale.X, IsOut ? Size : 1, Haste);
        Transform.LocalScale = new(size, size, 1);
        Transform.LocalAngles = new(0, 0, float.Lerp(SignedAngle, IsOut ? m_Tilt : 0, Haste));
    }

    protected override void PickedUp() => (m_Tilt, Goal) = (0, null);

    protected override IEnumerator Wander()
    {
        if (Easel is not { } easel)
            yield break;
        m_Tilt = Chance.Range(-Tilt, Tilt);
        Goal = easel.SomewhereFree(Margin);
        yield return Glide(Goal.Value, Way, Carry);
        yield return PutDown();
    }

    protected override IEnumerator PutDown()
    {
        Goal = null;
        if (Easel is { Crayon: { } crayon } easel && Form is { } form && easel.Print(form, crayon.Color, Transform.Position, SignedAngle, Transform.LocalScale.X))
        {
            foreach (BounceScaleBehaviour part in FindAllBelow<BounceScaleBehaviour>())
                part.Trigger();
            if (Voices.Count > 0)
                AudioManager.Instance?.Play(Chance.Pick(Voices), Transform);
            yield return Wait.Seconds(Rest);
        }
        yield return GoHome();
    }

    float SignedAngle => Transform.LocalAngles.Z > 180 ? Transform.LocalAngles.Z - 360 : Transform.LocalAngles.Z;
}

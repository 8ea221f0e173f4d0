using static Content.Intro.Motion;

namespace Content.Intro;

/// <summary>
/// What the little star does, in step with the notes of the jingle: it peeps out at 0.30, tumbles from 0.65, hangs on the cord
/// from 1.05, lands at 1.50, and the lights go on at 1.80. Then it leaps to its place above the stage.
/// </summary>
static class StarDance
{
    /// <summary>When it peeps out from behind the curtain, and when it is in front of it.</summary>
    public const float Shows = 0.26f, ComesOut = 0.64f;

    /// <summary>From then on it is in front of the theatre.</summary>
    public const float Leaps = 2.27f;

    /// <summary>When it sits in its place, and how large it is there.</summary>
    public const float Arrives = 2.5f, SizeInPlace = 0.4714f;

    /// <summary>The middle of the stage, the height at which its feet stand, and how far above them its middle is.</summary>
    const float Middle = 640, Floor = 662.6f, Tall = 121;

    static readonly Curve s_X = Through(
        (0.22f, 790), (0.38f, 592), (0.5f, 604), (0.58f, 604), (0.66f, 584),
        (0.73f, 508), (0.81f, 610), (0.95f, 800), (1.05f, 652), (1.2f, 590), (1.36f, 640), (1.5f, Middle),
        (2.23f, Middle), (2.35f, 700), (Arrives, Middle));

    /// <summary>How high its middle is above where it stands.</summary>
    static readonly Curve s_Lift = Through(
        (0.22f, 95), (0.58f, 92), (0.66f, 60), (0.81f, 196), Hit(0.94f, 6), (1.05f, 136), (1.2f, 60), (1.32f, 96), (1.4f, 100),
        Hit(1.5f, 0), (1.83f, 0), (1.92f, 34), Hit(2.01f, 0), Hit(2.23f, 0), (2.43f, 472), Hit(Arrives, Floor - Tall - 93.2f));

    static readonly Curve s_Turn = Through(
        (0.22f, 4), (0.38f, -40), (0.5f, -32), (0.58f, -34), (0.66f, -48), Hit(0.72f, -10), Hit(1, 318), (1.12f, 338), (1.24f, 318), (1.38f, 342), (1.5f, 360),
        (1.56f, 360), (1.66f, 367), (1.76f, 367), (1.84f, 358), (1.92f, 363), (2.01f, 360), (2.23f, 360), (Arrives, 720));

    static readonly Curve s_Height = Through(
        (0.22f, 1), (0.31f, 1.08f), (0.41f, 0.97f), (0.5f, 1), (0.58f, 1), (0.66f, 0.86f), (0.74f, 1.06f), (0.82f, 1), Hit(0.94f, 1.08f), (0.965f, 0.8f), (1.02f, 1.12f), (1.07f, 1.08f), (1.18f, 0.98f), (1.3f, 1.04f),
        (1.42f, 1), Hit(1.5f, 1.1f), (1.55f, 0.7f), (1.62f, 1), (1.68f, 0.88f), (1.76f, 0.86f), (1.8f, 0.82f), (1.87f, 1.08f), (1.94f, 1), Hit(2.01f, 1.03f), (2.05f, 0.9f), (2.11f, 1.02f), (2.2f, 0.76f),
        (2.27f, 1.2f), (2.4f, 1), Hit(Arrives, 1.06f), (Arrives + 0.04f, 0.8f), (Arrives + 0.1f, 1.08f), (Arrives + 0.16f, 0.98f), (Arrives + 0.21f, 1));

    static readonly Curve s_Size = Through((2.23f, 1), (2.28f, 1.06f), (Arrives, SizeInPlace));

    static readonly Curve s_Arms = Through(
        (0.6f, 0), (0.66f, 20), (0.74f, -16), (1, 0), (1.5f, 0), (1.56f, -14), (1.66f, 24), (1.76f, 24), (1.86f, 0), (2.12f, 0),
        (2.2f, 22), (2.28f, -22), (Arrives - 0.04f, 14), (Arrives + 0.06f, -14), (Arrives + 0.15f, 0));

    /// <summary>The right arm alone holds on: to the curtain, and then to the cord.</summary>
    static readonly Curve s_Hold = Through((0.3f, 30), (0.6f, 30), (0.68f, 0), (0.96f, 0), (1.05f, -24), (1.4f, -24), (1.48f, 0));

    static readonly Curve s_Legs = Through(
        (0.6f, 0), (0.66f, -10), (0.76f, 12), (1.05f, -10), (1.2f, 12), (1.36f, -6), (1.5f, 0), (1.55f, 12), (1.62f, 0), (1.87f, -8), (2.01f, 0), (2.06f, 8), (2.12f, 0),
        (2.2f, 12), (2.29f, -14), (Arrives, 0));

    static readonly Curve s_Eyes = Through(
        (0.3f, 1.15f), (0.48f, 1.1f), (0.52f, 0), (0.54f, 0), (0.58f, 1.1f), (0.7f, 1.15f), (1.1f, 1), (1.44f, 1.1f), (1.5f, 0), (1.8f, 0), (1.85f, 1.15f), (2.2f, 1),
        (Arrives - 0.02f, 1.1f), (Arrives + 0.04f, 0), (Arrives + 0.09f, 0), (Arrives + 0.14f, 1));

    static readonly Curve s_Wonder = Through((0.6f, 0), (0.68f, 1), (0.94f, 1), (1.06f, 0), (1.4f, 0), (1.46f, 1), (1.5f, 1), (1.56f, 0), (2.2f, 0), (2.28f, 0.7f), (Arrives, 0));

    static readonly Curve s_LookX = Through((0.3f, -10), (0.42f, -12), (0.48f, 6), (0.6f, 6), (0.7f, 0));

    static readonly Curve s_LookY = Through((0.66f, 0), (0.9f, 0), (1.05f, -6), (1.3f, 0), (1.58f, 0), (1.66f, 10), (1.76f, 10), (1.86f, -8), (2.02f, 0), (2.14f, 0), (2.21f, -10), (2.3f, -6), (Arrives, 0));

    static readonly Curve s_Fold = Through((1.58f, 0), (1.68f, 0.92f), (1.77f, 0.88f), (1.86f, 0));

    public static StarPose At(float time)
    {
        float height = s_Height.Evaluate(time), size = s_Size.Evaluate(time), arms = s_Arms.Evaluate(time), legs = s_Legs.Evaluate(time);
        // Then it keeps its feet on the floor however it stretches.
        float stands = time.Ease(1.44f, 1.5f) * (1 - time.Ease(2.23f, 2.33f));
        return new StarPose
        {
            Place = new(s_X.Evaluate(time), Floor - Tall * float.Lerp(1, height, stands) - s_Lift.Evaluate(time)),
            Turn = s_Turn.Evaluate(time),
            Size = size,
            Height = height,
            ArmLeft = -arms,
            ArmRight = arms + s_Hold.Evaluate(time),
            LegLeft = legs,
            LegRight = -legs,
            Look = new(s_LookX.Evaluate(time), s_LookY.Evaluate(time)),
            Eyes = s_Eyes.Evaluate(time),
            Wonder = s_Wonder.Evaluate(time),
            Fold = s_Fold.Evaluate(time),
        };
    }
}

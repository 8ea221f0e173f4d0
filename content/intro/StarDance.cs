using static Content.Intro.Motion;

namespace Content.Intro;

/// <summary>
/// What the little star does, in step with the notes of the jingle: it peeps out at 0.45, tumbles from 1.00, hangs on the cord
/// from 1.60, lands at 2.30, and the lights go on at 2.80. Then it hops over the three stages, each of which gets its colours
/// from it, and up to its place above them.
/// </summary>
static class StarDance
{
    /// <summary>When the star peeps out from behind the curtain, and when it is in front of it.</summary>
    public const float Shows = 0.39f, ComesOut = 0.98f;

    /// <summary>When the star leaps out in front of the theatre.</summary>
    public const float Leaps = 2.84f;

    /// <summary>When the star sits in its place, and how large it is there.</summary>
    public const float Arrives = 3.81f, SizeInPlace = 0.4714f;

    /// <summary>When the star touches the roof of each stage, and where: from the left to the right.</summary>
    public static readonly (float Time, Vector2 Place)[] Roofs = [(3, new(349, 287)), (3.3f, new(640, 316)), (3.6f, new(931, 286))];

    /// <summary>The middle of the stage, the height at which the star's feet stand there, and how far above them the star's own middle is, in pixels of the picture.</summary>
    const float Middle = 640, Floor = 662.6f, Tall = 121;

    /// <summary>How large the star is on the roofs.</summary>
    const float SizeOnRoofs = 0.66f;

    static readonly Curve s_X = Through(
        (0.33f, 790), (0.58f, 592), (0.76f, 604), (0.89f, 604), (1.02f, 584),
        (1.12f, 508), (1.24f, 610), (1.45f, 800), (1.6f, 652), (1.83f, 590), (2.08f, 640), (2.3f, Middle),
        (Leaps, Middle), (Roofs[0].Time, Roofs[0].Place.X), (Roofs[1].Time, Roofs[1].Place.X), (Roofs[2].Time, Roofs[2].Place.X), (Arrives, Middle));

    /// <summary>How much higher the star's middle is than when it stands on the stage, in pixels.</summary>
    static readonly Curve s_Lift = Through(
        (0.33f, 95), (0.89f, 92), (1.02f, 60), (1.24f, 196), Hit(1.44f, 6), (1.6f, 136), (1.83f, 60), (2.02f, 96), (2.14f, 100),
        Hit(2.3f, 0), (2.8f, 0), (2.94f, 390), Hit(Roofs[0].Time, LiftOn(0)), (3.15f, 410), Hit(Roofs[1].Time, LiftOn(1)), (3.45f, 410), Hit(Roofs[2].Time, LiftOn(2)),
        (3.75f, 474), Hit(Arrives, Floor - Tall - 93.2f));

    static readonly Curve s_Turn = Through(
        (0.33f, 4), (0.58f, -40), (0.76f, -32), (0.89f, -34), (1.02f, -48), Hit(1.1f, -10), Hit(1.52f, 318), (1.71f, 338), (1.9f, 318), (2.11f, 342), (2.3f, 360),
        (2.4f, 360), (2.57f, 367), (2.73f, 367), (2.82f, 360), (2.92f, 338), (3, 362), (3.15f, 374), (3.3f, 360), (3.45f, 374), (3.6f, 358), (3.64f, 352), (Arrives, 720));

    static readonly Curve s_Height = Through(
        (0.33f, 1), (0.47f, 1.08f), (0.62f, 0.97f), (0.76f, 1), (0.89f, 1), (1.02f, 0.86f), (1.14f, 1.06f),
        (1.25f, 1), Hit(1.44f, 1.08f), (1.47f, 0.8f), (1.56f, 1.12f), (1.63f, 1.08f), (1.8f, 0.98f), (1.99f, 1.04f),
        (2.18f, 1), Hit(2.3f, 1.1f), (2.38f, 0.7f), (2.5f, 1), (2.6f, 0.88f), (2.73f, 0.86f), (2.8f, 0.76f), (2.87f, 1.2f),
        Hit(3, 1.06f), (3.035f, 0.72f), (3.09f, 1.1f), (3.18f, 1), Hit(3.3f, 1.06f), (3.335f, 0.72f), (3.39f, 1.1f), (3.48f, 1),
        Hit(3.6f, 1.06f), (3.635f, 0.7f), (3.69f, 1.18f), (3.76f, 1), Hit(Arrives, 1.06f), (Arrives + 0.03f, 0.8f), (Arrives + 0.07f, 1.08f), (Arrives + 0.11f, 0.98f), (Arrives + 0.14f, 1));

    static readonly Curve s_Size = Through((Leaps, 1), (Roofs[0].Time, SizeOnRoofs), (Roofs[2].Time, SizeOnRoofs), (Arrives, SizeInPlace));

    static readonly Curve s_Arms = Through(
        (0.92f, 0), (1.02f, 20), (1.14f, -16), (1.52f, 0), (2.3f, 0), (2.4f, -14), (2.57f, 24), (2.73f, 24), (2.8f, 26), (2.88f, -24), (3.02f, 20),
        (3.14f, -22), (3.32f, 20), (3.44f, -22), (3.62f, 22), (3.7f, -22), (Arrives - 0.04f, 14), (Arrives + 0.05f, -14), (Arrives + 0.12f, 0));

    /// <summary>How far the star turns its right arm to hold on, in degrees: first to the curtain, and then to the cord.</summary>
    static readonly Curve s_Hold = Through((0.45f, 30), (0.92f, 30), (1.05f, 0), (1.46f, 0), (1.6f, -24), (2.14f, -24), (2.27f, 0));

    static readonly Curve s_Legs = Through(
        (0.92f, 0), (1.02f, -10), (1.17f, 12), (1.6f, -10), (1.83f, 12), (2.08f, -6), (2.3f, 0), (2.38f, 12), (2.5f, 0),
        (2.8f, 10), (2.88f, -14), (3.02f, 12), (3.14f, -14), (3.32f, 12), (3.44f, -14), (3.62f, 12), (3.7f, -14), (Arrives, 0));

    static readonly Curve s_Eyes = Through(
        (0.45f, 1.15f), (0.73f, 1.1f), (0.8f, 0), (0.83f, 0), (0.89f, 1.1f), (1.07f, 1.15f), (1.68f, 1), (2.21f, 1.1f), (2.3f, 0), (2.78f, 0), (2.84f, 1.15f), (3.6f, 1),
        (Arrives - 0.02f, 1.1f), (Arrives + 0.03f, 0), (Arrives + 0.07f, 0), (Arrives + 0.1f, 1));

    static readonly Curve s_Wonder = Through((0.92f, 0), (1.05f, 1), (1.44f, 1), (1.62f, 0), (2.14f, 0), (2.24f, 1), (2.3f, 1), (2.4f, 0), (3.62f, 0), (3.7f, 0.7f), (Arrives, 0));

    static readonly Curve s_LookX = Through((0.45f, -10), (0.64f, -12), (0.73f, 6), (0.92f, 6), (1.07f, 0), (2.84f, 0), (2.92f, -8), (3, 0), (3.12f, 8), (3.5f, 8), (3.62f, 0));

    static readonly Curve s_LookY = Through((1.02f, 0), (1.38f, 0), (1.6f, -6), (1.99f, 0), (2.43f, 0), (2.57f, 10), (2.73f, 10), (2.86f, -8), (3, 4), (3.6f, 4), (3.68f, -10), (Arrives, 0));

    static readonly Curve s_Fold = Through((2.43f, 0), (2.6f, 0.92f), (2.73f, 0.88f), (2.84f, 0));

    public static StarPose At(float time)
    {
        float height = s_Height.Evaluate(time), size = s_Size.Evaluate(time), arms = s_Arms.Evaluate(time), legs = s_Legs.Evaluate(time);
        // From its landing to its last leap it keeps its feet on what it stands on, however it stretches.
        float stands = time.Ease(2.21f, 2.3f) * (1 - time.Ease(3.64f, 3.72f));
        return new StarPose
        {
            Place = new(s_X.Evaluate(time), Floor - Tall * (1 + size * (height - 1) * stands) - s_Lift.Evaluate(time)),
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

    static float LiftOn(int roof) => Floor - Tall + SizeOnRoofs * Tall - Roofs[roof].Place.Y;
}

/*
 * Checks eleven families of easing curves, each a function of start, end and progress. One test
 * runs through a table of the curves and proves what they have in common, their end points and
 * their symmetry; the other compares single results with known numbers. Both go through Near,
 * which allows a small rounding error.
 */
using DezoEasing;
using Curve = System.Func<float, float, float, float>;

namespace Tests.Foundation;

public sealed class EasingTests
{
    /// <summary>
    /// The Curve type picks the overload with three floats where a family has others, such as one
    /// for vectors or one with an extra strength.
    /// </summary>
    static readonly (string Name, Curve In, Curve Out, Curve InOut)[] s_Curves =
    [
        ("Back", Back.EaseIn, Back.EaseOut, Back.EaseInOut),
        ("Bounce", Bounce.EaseIn, Bounce.EaseOut, Bounce.EaseInOut),
        ("Circular", Circular.EaseIn, Circular.EaseOut, Circular.EaseInOut),
        ("Cubic", Cubic.EaseIn, Cubic.EaseOut, Cubic.EaseInOut),
        ("Elastic", Elastic.EaseIn, Elastic.EaseOut, Elastic.EaseInOut),
        ("Exponential", Exponential.EaseIn, Exponential.EaseOut, Exponential.EaseInOut),
        ("Linear", Linear.EaseIn, Linear.EaseOut, Linear.EaseInOut),
        ("Quadratic", Quadratic.EaseIn, Quadratic.EaseOut, Quadratic.EaseInOut),
        ("Quartic", Quartic.EaseIn, Quartic.EaseOut, Quartic.EaseInOut),
        ("Quintic", Quintic.EaseIn, Quintic.EaseOut, Quintic.EaseInOut),
        ("Sine", Sine.EaseIn, Sine.EaseOut, Sine.EaseInOut),
    ];

    /// <summary>From a to b, in and out mirror each other, and the halves of in-out are the two, each half as large.</summary>
    [Fact]
    public void Every_curve_keeps_its_ends_and_its_symmetry()
    {
        foreach ((string name, Curve easeIn, Curve easeOut, Curve easeInOut) in s_Curves)
        {
            foreach (Curve curve in new[] { easeIn, easeOut, easeInOut })
            {
                // The start is not zero, so a curve that takes the end for the distance is caught:
                // it would reach 2 and not 5.
                Near(name, -3, curve(-3, 5, 0));
                Near(name, 5, curve(-3, 5, 1));
            }
            for (float t = 0.1f; t < 1; t += 0.1f)
            {
                // With Quadratic at 0.2, easeIn(0.8) is 0.64, and 1 - 0.64 = 0.36 is easeOut(0.2).
                // For in-out, easeIn(0.4) / 2 gives 0.08.
                Near($"{name} at {t}", 1 - easeIn(0, 1, 1 - t), easeOut(0, 1, t));
                // The swings of these two are drawn wider when they have only half the way.
                if (name is not ("Back" or "Elastic"))
                    Near($"{name} at {t}", t < 0.5f ? easeIn(0, 1, 2 * t) / 2 : 0.5f + easeOut(0, 1, 2 * t - 1) / 2, easeInOut(0, 1, t));
            }
        }
    }

    /// <summary>
    /// Progress outside 0 to 1 is treated differently by family: Quadratic runs on (10 * 2 * 2 =
    /// 40), Linear stops at its ends, and Circular takes the root of a negative number and gives
    /// NaN. Exponential would begin near 0.000977, so a tiny progress counts as the start and gives
    /// 0. A tiny overshoot for Back means the default one.
    /// </summary>
    [Fact]
    public void The_curves_have_these_values()
    {
        (float Expected, float Value)[] cases =
        [
            (0.4f, Quadratic.EaseInOut(0.8f, 0, 0.5f)),
            (40, Quadratic.EaseIn(0, 10, 2)),
            (0.125f, Cubic.EaseIn(0, 1, 0.5f)),
            (0.0625f, Quartic.EaseIn(0, 1, 0.5f)),
            (0.03125f, Quintic.EaseIn(0, 1, 0.5f)),
            (0.70710678f, Sine.EaseOut(0, 1, 0.5f)),
            (0.8660254f, Circular.EaseOut(0, 1, 0.5f)),
            (float.NaN, Circular.EaseIn(0, 1, 1.5f)),
            (10, Linear.EaseIn(0, 10, 1.5f)),
            (0, Linear.EaseIn(0, 10, -1)),
            (0, Exponential.EaseIn(0, 1, 0.00005f)),
            (0.000978f, Exponential.EaseIn(0, 1, 0.0002f)),
            (0.765625f, Bounce.EaseOut(0, 1, 0.5f)),
            (-0.0876975f, Back.EaseIn(0, 1, 0.5f)),
            (Back.EaseIn(0, 1, 0.3f), Back.EaseIn(0, 1, 0.3f, 0.00005f)),
            (-0.375f, Back.EaseIn(0, 1, 0.5f, 4)),
            (-0.1900781f, Back.EaseInOut(0, 1, 0.25f, 2.65f)),
            (1.015625f, Elastic.EaseOut(0, 1, 0.5f)),
            (1.0541266f, Elastic.EaseOut(0, 1, 0.5f, 2, 0.4f)),
        ];
        foreach ((float expected, float value) in cases)
            Near("", expected, value);
        // Vectors are eased axis by axis: x has no way to go, and y covers a quarter of 80.
        Assert.Equal(new Vector3(1, 20, 0), Quadratic.EaseIn(new Vector3(1, 0, 0), new Vector3(1, 80, 0), 0.5f));
    }

    /// <summary>
    /// NaN equals nothing, itself included, so an expected NaN needs a test of its own.
    /// </summary>
    static void Near(string what, float expected, float value) =>
        Assert.True(MathF.Abs(expected - value) < 1e-5f || float.IsNaN(expected) && float.IsNaN(value), $"{what}: expected {expected}, was {value}");
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Stagehand;

/// <summary>
/// The smooth curve that samples stand for, read between them: each value is made of the eight samples around it. A straight
/// line from one to the next would be cheaper, and hiss at every pitch but 1.
/// </summary>
static class SampleCurve
{
    public const int Taps = 8;

    /// <summary>How many of the eight samples around a place lie before the one that it follows.</summary>
    public const int Before = Taps / 2 - 1;

    /// <summary>How many bits tell the places between two samples apart; any other place is rounded to one of these.</summary>
    const int PlaceBits = 10;
    const int Places = 1 << PlaceBits;

    /// <summary>Add this to a place before reading there, so that it is rounded and not cut off.</summary>
    public const long Rounding = PlayHead.One / Places / 2;

    // How steeply the weights end: higher keeps more out of what doesn't belong, and takes more of the highest tones.
    const double Steepness = 5;

    static readonly float[] s_Weights = MakeWeights();

    /// <summary>The value of the curve at a place between the sample with the number <see cref="Before"/> and the next. The fraction says where, in 32 bits.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Read(ref float samples, uint fraction)
    {
        ref float weights = ref Unsafe.Add(ref MemoryMarshal.GetArrayDataReference(s_Weights), (int)(fraction >> (32 - PlaceBits)) * Taps);
        return Vector128.Sum(
            Vector128.LoadUnsafe(ref samples) * Vector128.LoadUnsafe(ref weights)
            + Vector128.LoadUnsafe(ref samples, 4) * Vector128.LoadUnsafe(ref weights, 4));
    }

    static float[] MakeWeights()
    {
        float[] weights = new float[Places * Taps];
        Span<double> row = stackalloc double[Taps];
        for (int place = 0; place < Places; place++)
        {
            double sum = 0;
            for (int tap = 0; tap < Taps; tap++)
            {
                double x = tap - Before - (double)place / Places;
                double wave = x == 0 ? 1 : Math.Sin(Math.PI * x) / (Math.PI * x);
                double edge = 2 * x / Taps;
                sum += row[tap] = wave * Bessel(Steepness * Math.Sqrt(Math.Max(0, 1 - edge * edge)));
            }
            for (int tap = 0; tap < Taps; tap++)
                weights[place * Taps + tap] = (float)(row[tap] / sum);
        }
        return weights;
    }

    /// <summary>The modified Bessel function of order 0, which shapes the Kaiser window.</summary>
    static double Bessel(double x)
    {
        double sum = 1, term = 1;
        for (int i = 1; term > 1e-12 * sum; i++)
            sum += term *= x * x / (4.0 * i * i);
        return sum;
    }
}
